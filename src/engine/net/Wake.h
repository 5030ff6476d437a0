#pragma once

/// Wakes a thread that waits in poll(): add File() to the files it waits for.
class Wake {
public:
    Wake();
    ~Wake();
    Wake(const Wake&) = delete;

    void Set();
    void Clear();
    int File() const { return file; }

private:
    int file;
};
