#pragma once

// The components that PlayerCharacterInit updates, in the order of its lists. CanUpdate is only called when the lists
// are built.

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
