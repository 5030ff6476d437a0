#include "engine/net/Wake.h"

#include <sys/eventfd.h>
#include <unistd.h>

Wake::Wake() : file(eventfd(0, EFD_NONBLOCK | EFD_CLOEXEC)) {}
Wake::~Wake() { close(file); }
void Wake::Set() { eventfd_write(file, 1); }
void Wake::Clear() {
    eventfd_t count;
    eventfd_read(file, &count);
}
