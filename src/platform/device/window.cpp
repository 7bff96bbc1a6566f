#include "platform/device/window.h"
#include <SDL.h>
#include <algorithm>
#include <utility>
#include "platform/base/log.h"
#include "platform/device/device.h"
#include "platform/text/input.h"
#include <SDL_syswm.h>  // last, because the X11 in it defines None, Bool and the like

namespace platform {

// The largest of the screen's usual shape that leaves some of the desktop to be seen.
static SDL_Point startSize(const Stage& stage) {
    SDL_Rect room;
    if (SDL_GetDisplayUsableBounds(0, &room) != 0 || room.w <= 0 || room.h <= 0)
        return {stage.width(), stage.height()};
    // Divided by four, for a whole number of pixels also at 125 or 150 %.
    const int unit = int(0.9 * std::min(room.w / 16., room.h / 9.)) / 4 * 4;
    return {16 * unit, 9 * unit};
}

// Pixels for each point in which the system measures places: 2 on a screen at 200 %. On X11 they are the
// same.
static float densityOf(SDL_Window* window) {
    int points, pixels;
    SDL_GetWindowSize(window, &points, nullptr);
    SDL_GetWindowSizeInPixels(window, &pixels, nullptr);
    return float(pixels) / float(points);
}

static void lookAtScreen(SDL_Window* window) {
    SDL_DisplayMode screen;
    if (SDL_GetDesktopDisplayMode(SDL_GetWindowDisplayIndex(window), &screen) == 0) {
        device().screenWidth = int(float(screen.w) * densityOf(window));
        device().screenHeight = int(float(screen.h) * densityOf(window));
    }
    float dots = 0;
    if (SDL_GetDisplayDPI(SDL_GetWindowDisplayIndex(window), &dots, nullptr, nullptr) == 0 && dots > 0)
        device().dotsPerInch = dots;
}

// The pixels of the finest screen from top to bottom; 0: there is none.
static int finestScreen(const char* driver) {
    int pixels = 0;
    if (SDL_VideoInit(driver) != 0) return pixels;
    for (int i = 0; i < SDL_GetNumVideoDisplays(); ++i) {
        SDL_DisplayMode largest;
        if (SDL_GetDisplayMode(i, 0, &largest) == 0) pixels = std::max(pixels, largest.h);
    }
    SDL_VideoQuit();
    return pixels;
}

// Called when the desktop has ended. Xlib itself would call exit(), which destroys what the frame still uses.
static int endWithDesktop(Display*) {
    logLine("The desktop has ended, and the game with it");
    std::_Exit(1);
}

// What a window gains when it grows is black until the next frame. SDL leaves it as the desktop has it there,
// which is often white: each step would flash.
static void growBlack(SDL_Window* window) {
    SDL_SysWMinfo info;
    SDL_VERSION(&info.version);
    if (!SDL_GetWindowWMInfo(window, &info) || info.subsystem != SDL_SYSWM_X11) return;
    XSetWindowAttributes look{};          // background_pixel is black
    look.bit_gravity = NorthWestGravity;  // what was there before stays
    look.backing_store = WhenMapped;      // so does what another window covers: it would flash black
    XChangeWindowAttributes(info.info.x11.display, info.info.x11.window,
                            CWBackPixel | CWBitGravity | CWBackingStore, &look);
}

Window* Window::open(App& app, const WindowOptions& options, std::string& why) {
    XSetIOErrorHandler(endWithDesktop);
    const char* title = options.title.c_str();
    SDL_SetHint(SDL_HINT_VIDEO_X11_NET_WM_BYPASS_COMPOSITOR, "0");
    SDL_SetHint(SDL_HINT_VIDEO_ALLOW_SCREENSAVER, "1");
    SDL_SetHint(SDL_HINT_IME_SUPPORT_EXTENDED_TEXT, "1");  // else ten letters at a time are composed
    SDL_SetHint(SDL_HINT_APP_NAME, title);                 // in the system's list of sounds
    SDL_setenv("SDL_VIDEO_X11_WMCLASS", title, 0);         // in its list of windows, on Wayland too
    // SDL prefers X11. Some Wayland desktops enlarge what that shows, and it is blurred.
    if (SDL_getenv("WAYLAND_DISPLAY") && finestScreen("wayland") > finestScreen("x11"))
        SDL_SetHint(SDL_HINT_VIDEODRIVER, "wayland");
    SDL_Window* window = nullptr;
    if (SDL_Init(SDL_INIT_VIDEO) == 0) {
        const std::string_view driver = SDL_GetCurrentVideoDriver();
        const SDL_Point size = startSize(*app.stage);
        window = SDL_CreateWindow(title, SDL_WINDOWPOS_CENTERED, SDL_WINDOWPOS_CENTERED, size.x, size.y,
                                  SDL_WINDOW_RESIZABLE | SDL_WINDOW_ALLOW_HIGHDPI);
        // Wayland and the bare console show a picture only through OpenGL. Elsewhere SDL would start that for
        // nothing: 125 MB, and 4 ms a frame without a graphics card.
        SDL_SetHint(SDL_HINT_FRAMEBUFFER_ACCELERATION, "0");
        const bool byOpenGL = driver == "wayland" || driver == "KMSDRM";
        const bool canShow = window && (byOpenGL ? bool(SDL_CreateRenderer(window, -1, 0))
                                                 : bool(SDL_GetWindowSurface(window)));
        if (window && !canShow) {
            SDL_DestroyWindow(window);
            window = nullptr;
        }
        // Without a display SDL opens a window that cannot be seen. It counts only if it was asked for.
        if (window && (driver == "offscreen" || driver == "dummy") && !SDL_getenv("SDL_VIDEODRIVER")) {
            SDL_DestroyWindow(window);
            window = nullptr;
            SDL_SetError("only one that cannot be seen");
        }
    }
    if (!window) {
        why = std::string("There is no display to open a window on (") + SDL_GetError() + ")";
        SDL_QuitSubSystem(SDL_INIT_VIDEO);
        return nullptr;
    }
    return new Window(app, window, options);
}

Window::Window(App& app, SDL_Window* window, const WindowOptions& options)
    : app_(app), window_(window), hand_(SDL_CreateSystemCursor(SDL_SYSTEM_CURSOR_HAND)) {
    SDL_SetWindowMinimumSize(window, 480, 320);
    if (options.icon) {
        const int width = options.icon->width(), height = options.icon->height();
        std::string pixels = options.icon->straight();
        SDL_Surface* icon = SDL_CreateRGBSurfaceWithFormatFrom(pixels.data(), width, height, 32, width * 4,
                                                               SDL_PIXELFORMAT_ARGB32);
        SDL_SetWindowIcon(window, icon);
        SDL_FreeSurface(icon);
    }
    app.stage->readClipboard = [] {
        char* text = SDL_GetClipboardText();
        std::string copy = text ? text : "";
        SDL_free(text);
        return copy;
    };
    app.stage->writeClipboard = [](std::string_view text) {
        SDL_SetClipboardText(std::string(text).c_str());
    };
    SDL_StopTextInput();
    growBlack(window);
    fit();
}
Window::~Window() {
    SDL_FreeCursor(hand_);
    if (SDL_Renderer* renderer = SDL_GetRenderer(window_))
        SDL_DestroyRenderer(renderer);  // and the picture on it
    SDL_DestroyWindow(window_);
    SDL_QuitSubSystem(SDL_INIT_VIDEO);
}

// Whether anybody answers when SDL asks for the full screen. On X11 it does not find out.
static bool isManaged(SDL_Window* window) {
    SDL_SysWMinfo info;
    SDL_VERSION(&info.version);
    if (!SDL_GetWindowWMInfo(window, &info) || info.subsystem != SDL_SYSWM_X11) return true;
    Display* display = info.info.x11.display;
    XWindowAttributes desktop;
    XGetWindowAttributes(display, DefaultRootWindow(display), &desktop);
    return desktop.all_event_masks & SubstructureRedirectMask;  // only a window manager has this
}
void Window::setFullscreen(bool on) {
    if (!isManaged(window_)) return fillScreen(on);
    SDL_Rect before{left_, top_, 0, 0}, now;
    SDL_GetWindowSize(window_, &before.w, &before.h);
    SDL_SetWindowFullscreen(window_, on ? SDL_WINDOW_FULLSCREEN_DESKTOP : 0);
    SDL_GetWindowPosition(window_, &now.x, &now.y);
    SDL_GetWindowSize(window_, &now.w, &now.h);
    // Off the screen that it has filled: it stood on another one, which may have been unplugged since.
    const SDL_Point middle{now.x + now.w / 2, now.y + now.h / 2};  // some desktops leave an edge to be seen
    if (!on && !SDL_PointInRect(&middle, &before)) SDL_SetWindowPosition(window_, left_, top_);
}
void Window::fillScreen(bool on) {
    if (on == fullscreen()) return;
    SDL_Rect place{framed_.x0, framed_.y0, framed_.w(), framed_.h()};
    if (on) {
        SDL_GetWindowPosition(window_, &place.x, &place.y);
        SDL_GetWindowSize(window_, &place.w, &place.h);
        framed_ = {place.x, place.y, place.x + place.w, place.y + place.h};
        SDL_GetDisplayBounds(SDL_GetWindowDisplayIndex(window_), &place);
    } else {
        framed_ = {};
    }
    SDL_SetWindowPosition(window_, place.x, place.y);
    SDL_SetWindowSize(window_, place.w, place.h);
}
bool Window::fullscreen() const {
    return framed_.w() > 0 || SDL_GetWindowFlags(window_) & SDL_WINDOW_FULLSCREEN_DESKTOP;
}

void Window::fit() {
    lookAtScreen(window_);
    int width, height;
    SDL_GetWindowSizeInPixels(window_, &width, &height);
    density_ = densityOf(window_);
    whole_ = true;
    if (SDL_Renderer* renderer = SDL_GetRenderer(window_)) {
        SDL_DestroyTexture(picture_);
        picture_ =
            SDL_CreateTexture(renderer, SDL_PIXELFORMAT_XRGB8888, SDL_TEXTUREACCESS_STATIC, width, height);
    }
    if (width != app_.stage->width() || height != app_.stage->height()) app_.stage->resize(width, height);
}
void Window::setVisible(bool visible) {
    if (visible_ == visible) return;
    visible_ = visible;
    (visible ? app_.activated : app_.deactivated).emit();
}

// The number that keys.h has for a key. A letter's key keeps it while the keyboard writes another script:
// else Ctrl+V would not paste there.
static int keyOf(const SDL_Keysym& key) {
    if (key.sym == SDLK_KP_ENTER) return Key::Enter;
    const bool foreign = key.sym > 127 && !(key.sym & SDLK_SCANCODE_MASK);
    const bool letter = key.scancode >= SDL_SCANCODE_A && key.scancode <= SDL_SCANCODE_Z;
    return foreign && letter ? 'a' + (key.scancode - SDL_SCANCODE_A) : key.sym;
}

void Window::input() {
    Stage& stage = *app_.stage;
    bool resized = false;
    bool command = false;  // the last event was a letter with Ctrl, which some keyboards write as well
    for (SDL_Event event; SDL_PollEvent(&event);) {
        if (event.type == SDL_KEYDOWN || event.type == SDL_KEYUP) held_ = event.key.keysym.mod;
        PointerEvent pointer;
        pointer.shift = held_ & KMOD_SHIFT;
        pointer.ctrl = held_ & KMOD_CTRL;
        const auto at = [&](const auto& place) {
            return Point{float(place.x) * density_, float(place.y) * density_};
        };
        const auto button = [&] { return event.button.button - SDL_BUTTON_LEFT; };
        switch (event.type) {
            case SDL_MOUSEMOTION:
                stage.pointerMove(at(event.motion), pointer);
                break;
            case SDL_MOUSEBUTTONDOWN:
                stage.pointerDown(at(event.button), button(), pointer);
                break;
            case SDL_MOUSEBUTTONUP:
                // For SDL the button was still held, so it has not told of the press.
                if (button() == 0 && std::exchange(lost_, false))
                    stage.pointerDown(at(event.button), 0, pointer);
                stage.pointerUp(at(event.button), button(), pointer);
                if (event.button.which == SDL_TOUCH_MOUSEID) stage.fingerLifted();
                break;
            case SDL_MOUSEWHEEL:
                stage.pointerWheel(stage.pointer(), event.wheel.preciseY, pointer);
                break;
            case SDL_KEYDOWN:
            case SDL_KEYUP: {
                KeyEvent key;
                key.key = keyOf(event.key.keysym);
                key.shift = pointer.shift;
                key.ctrl = pointer.ctrl;
                key.repeat = event.key.repeat;
                stage.key(event.type == SDL_KEYDOWN, key);
                break;
            }
            case SDL_TEXTINPUT:
                if (!command) stage.text(event.text.text);
                break;
            case SDL_TEXTEDITING:
                stage.compose(event.edit.text, event.edit.start);
                break;
            case SDL_TEXTEDITING_EXT:  // a longer one
                stage.compose(event.editExt.text, event.editExt.start);
                SDL_free(event.editExt.text);
                break;
            case SDL_WINDOWEVENT:
                switch (event.window.event) {
                    case SDL_WINDOWEVENT_SIZE_CHANGED:
                    case SDL_WINDOWEVENT_DISPLAY_CHANGED:
                        resized = true;
                        break;
                    case SDL_WINDOWEVENT_MOVED:
                        left_ = event.window.data1;
                        top_ = event.window.data2;
                        break;
                    case SDL_WINDOWEVENT_EXPOSED:
                        whole_ = true;
                        break;
                    case SDL_WINDOWEVENT_LEAVE:
                        stage.pointerLeft();
                        break;
                    case SDL_WINDOWEVENT_MINIMIZED:
                        // The release of a held button goes to another window.
                        lost_ = SDL_GetMouseState(nullptr, nullptr) & SDL_BUTTON_LMASK;
                        if (lost_) stage.pointerUp({-1, -1});
                        setVisible(false);
                        break;
                    case SDL_WINDOWEVENT_RESTORED:
                        setVisible(true);
                        break;
                }
                break;
            case SDL_APP_WILLENTERBACKGROUND:
                setVisible(false);
                break;
            case SDL_APP_DIDENTERFOREGROUND:
                setVisible(true);
                break;
            case SDL_QUIT:
            case SDL_APP_TERMINATING:
                app_.quit();
                break;
        }
        const bool letter = event.type == SDL_KEYDOWN && !(event.key.keysym.sym & SDLK_SCANCODE_MASK);
        command = letter && pointer.ctrl && !(held_ & KMOD_ALT);  // with Alt as well it is AltGr
    }
    if (resized) fit();  // once, however many sizes it has had
    if (pointing_ != stage.hand()) SDL_SetCursor(stage.hand() ? hand_ : SDL_GetDefaultCursor());
    pointing_ = stage.hand();
    followTyping();
}

// The input method composes letters only while a text is typed, and shows its own window beside the caret.
void Window::followTyping() {
    const Stage& s = *app_.stage;
    const auto* field = typing(s) ? static_cast<const InputField*>(s.focused()) : nullptr;
    if (field) {
        const Rect area = field->worldMatrix() * field->caretArea();
        const IRect caret{int(area.x / density_), int(area.y / density_), int(area.right() / density_),
                          int(area.bottom() / density_)};
        const SDL_Rect place{caret.x0, caret.y0, caret.w(), caret.h()};
        if (caret_ != caret) SDL_SetTextInputRect(&place);
        caret_ = caret;
    }
    if (field_ == field) return;
    field_ = field;
    if (field)
        SDL_StartTextInput();
    else
        SDL_StopTextInput();
}

void Window::show(const std::vector<IRect>& changed) {
    if (changed.empty() && !whole_) return;
    const Bitmap& screen = app_.stage->screen();
    std::vector<SDL_Rect> parts;
    for (const IRect& area : changed) parts.push_back({area.x0, area.y0, area.w(), area.h()});
    if (whole_) parts = {{0, 0, screen.width(), screen.height()}};
    whole_ = false;
    if (SDL_Renderer* renderer = SDL_GetRenderer(window_)) {
        for (const SDL_Rect& area : parts)
            SDL_UpdateTexture(picture_, &area, screen.pixels() + area.y * screen.stride() + area.x,
                              screen.stride() * 4);
        SDL_RenderCopy(renderer, picture_, nullptr, nullptr);
        SDL_RenderPresent(renderer);
        return;
    }
    SDL_Surface* to = SDL_GetWindowSurface(window_);
    if (!to) return;
    SDL_Surface* from = SDL_CreateRGBSurfaceWithFormatFrom(const_cast<uint32_t*>(screen.pixels()),
                                                           screen.width(), screen.height(), 32,
                                                           screen.stride() * 4, SDL_PIXELFORMAT_XRGB8888);
    for (SDL_Rect& area : parts) {
        SDL_Rect at = area;  // cut by the window while it becomes smaller
        SDL_BlitSurface(from, &area, to, &at);
        area = at;
    }
    SDL_UpdateWindowSurfaceRects(window_, parts.data(), int(parts.size()));
    SDL_FreeSurface(from);
}

}  // namespace platform
