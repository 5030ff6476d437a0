// Part of every test program. Keeps graphics drivers loaded: once unloaded, the memory that they hold until the end
// would count as leaked.
extern "C" int dlclose(void*) { return 0; }
