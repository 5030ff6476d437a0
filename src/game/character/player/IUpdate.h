#pragma once

// What a character's root steps, in the order of its lists. CanUpdate is asked when the lists are made, not each time.

class IFixedUpdate {
public:
    virtual void OnFixedUpdate() = 0;
    virtual bool CanUpdate() const = 0;

protected:
    ~IFixedUpdate() = default;
};

class IUpdate {
public:
    virtual void OnUpdate() = 0;
    virtual bool CanUpdate() const = 0;

protected:
    ~IUpdate() = default;
};
