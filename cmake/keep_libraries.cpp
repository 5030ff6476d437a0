// Part of every test program. Graphics drivers stay loaded: what they hold until the end would
// count as leaked once they are gone.
extern "C" int dlclose(void*) { return 0; }
