// The sanitizers find what a library still holds only while it is loaded, and graphics drivers are unloaded with
// memory in use. So nothing is unloaded in a sanitized build.
#ifdef __SANITIZE_ADDRESS__
extern "C" int dlclose(void*) { return 0; }
#endif
