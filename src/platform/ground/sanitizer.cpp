// For ./check --sanitize only.

#ifdef __SANITIZE_ADDRESS__
// The leak check looks at the program's end. A picture driver that is closed by then would no longer hold what is its
// own, so none is closed.
extern "C" int dlclose(void*) { return 0; }
#endif
