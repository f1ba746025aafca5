#include "platform/cover_watch.h"

#include <SDL2/SDL.h>
#include <SDL2/SDL_syswm.h>

namespace platform {

#ifdef SDL_VIDEO_DRIVER_X11

/// One of our own: the library's own connection asks for other events.
struct CoverWatch::Connection {
    explicit Connection(Display* other) : display(XOpenDisplay(DisplayString(other))) {}
    ~Connection() {
        if (display) XCloseDisplay(display);
    }
    Connection(const Connection&) = delete;
    Connection& operator=(const Connection&) = delete;

    Display* const display;
};

CoverWatch::CoverWatch(SDL_Window* window) {
    SDL_SysWMinfo info;
    SDL_VERSION(&info.version);
    if (!SDL_GetWindowWMInfo(window, &info) || info.subsystem != SDL_SYSWM_X11) return;
    XSync(info.info.x11.display, False);  // the server has to know the window before another connection asks
    connection = std::make_unique<Connection>(info.info.x11.display);
    if (!connection->display) return;
    // An error would end the program, and it can do without this.
    const XErrorHandler handler = XSetErrorHandler([](Display*, XErrorEvent*) { return 0; });
    XSelectInput(connection->display, info.info.x11.window, VisibilityChangeMask | FocusChangeMask);
    XSync(connection->display, False);
    XSetErrorHandler(handler);
}

bool CoverWatch::isCovered() {
    while (connection && connection->display && XPending(connection->display) > 0) {
        XEvent event;
        XNextEvent(connection->display, &event);
        if (event.type == VisibilityNotify) covered = event.xvisibility.state == VisibilityFullyObscured;
        // Another program takes the keyboard, as to lock the screen: it also gets the releases.
        if (event.type == FocusOut && event.xfocus.mode == NotifyGrab) SDL_ResetKeyboard();
    }
    return covered;
}

#else

struct CoverWatch::Connection {};
CoverWatch::CoverWatch(SDL_Window*) {}
bool CoverWatch::isCovered() {
    return false;
}

#endif

CoverWatch::~CoverWatch() = default;

}  // namespace platform
