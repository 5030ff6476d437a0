{
    "ret": 0,
    "msg": "",
    "servers": [
        {"group_id": 1, "complex": 1, "state": 1, "create_flg": 1},
        {"group_id": 2, "complex": 3, "state": 1, "create_flg": 0}
    ],
    "update_notice": [],
    "intro": []
}
