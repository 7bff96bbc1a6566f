#include "platform/device/window.h"
#include <SDL.h>
#include <algorithm>
#include "platform/device/device.h"
#include "platform/text/input.h"

namespace platform {

// The largest of the screen's usual shape that leaves some of the desktop to be seen.
static SDL_Point startSize(const Stage& s) {
    SDL_Rect room;
    if (SDL_GetDisplayUsableBounds(0, &room) != 0 || room.w <= 0 || room.h <= 0)
        return {s.width(), s.height()};
    // Divided by four, for a whole number of pixels also at 125 or 150 %.
    const int unit = int(0.9 * std::min(room.w / 16., room.h / 9.)) / 4 * 4;
    return {16 * unit, 9 * unit};
}

// Pixels for each point in which the system measures places: 2 on a screen at 200 %. On X11 they are the same.
static float densityOf(SDL_Window* w) {
    int points, pixels;
    SDL_GetWindowSize(w, &points, nullptr);
    SDL_GetWindowSizeInPixels(w, &pixels, nullptr);
    return float(pixels) / float(points);
}

static void lookAtScreen(SDL_Window* w) {
    SDL_DisplayMode screen;
    if (SDL_GetDesktopDisplayMode(SDL_GetWindowDisplayIndex(w), &screen) == 0) {
        device().screenWidth = int(float(screen.w) * densityOf(w));
        device().screenHeight = int(float(screen.h) * densityOf(w));
    }
    float dots = 0;
    if (SDL_GetDisplayDPI(SDL_GetWindowDisplayIndex(w), &dots, nullptr, nullptr) == 0 && dots > 0)
        device().dotsPerInch = dots;
}

static int finestScreen(const char* driver) {  // its pixels from top to bottom; 0: there is none
    int pixels = 0;
    if (SDL_VideoInit(driver) != 0) return pixels;
    for (int i = 0; i < SDL_GetNumVideoDisplays(); ++i) {
        SDL_DisplayMode largest;
        if (SDL_GetDisplayMode(i, 0, &largest) == 0) pixels = std::max(pixels, largest.h);
    }
    SDL_VideoQuit();
    return pixels;
}

Window* Window::open(App& app, const WindowOptions& o, std::string& why) {
    SDL_SetHint(SDL_HINT_VIDEO_X11_NET_WM_BYPASS_COMPOSITOR, "0");
    SDL_SetHint(SDL_HINT_VIDEO_ALLOW_SCREENSAVER, "1");
    SDL_SetHint(SDL_HINT_IME_SUPPORT_EXTENDED_TEXT, "1");  // else ten letters at a time are composed
    SDL_SetHint(SDL_HINT_APP_NAME, o.title.c_str());       // in the system's list of sounds
    SDL_setenv("SDL_VIDEO_X11_WMCLASS", o.title.c_str(), 0);  // in its list of windows, on Wayland too
    // SDL prefers X11. Some Wayland desktops enlarge what that shows, and it is blurred.
    if (SDL_getenv("WAYLAND_DISPLAY") && finestScreen("wayland") > finestScreen("x11"))
        SDL_SetHint(SDL_HINT_VIDEODRIVER, "wayland");
    SDL_Window* w = nullptr;
    if (SDL_Init(SDL_INIT_VIDEO) == 0) {
        const std::string_view driver = SDL_GetCurrentVideoDriver();
        const SDL_Point size = startSize(*app.stage);
        w = SDL_CreateWindow(o.title.c_str(), SDL_WINDOWPOS_CENTERED, SDL_WINDOWPOS_CENTERED, size.x, size.y,
                             SDL_WINDOW_RESIZABLE | SDL_WINDOW_ALLOW_HIGHDPI);
        // Wayland and the bare console show a picture only through OpenGL. Elsewhere SDL would start that for
        // nothing: 125 MB, and 4 ms a frame without a graphics card.
        SDL_SetHint(SDL_HINT_FRAMEBUFFER_ACCELERATION, "0");
        const bool byOpenGL = driver == "wayland" || driver == "KMSDRM";
        const bool canShow =
            w && (byOpenGL ? bool(SDL_CreateRenderer(w, -1, 0)) : bool(SDL_GetWindowSurface(w)));
        if (w && !canShow) SDL_DestroyWindow(std::exchange(w, nullptr));
        // Where there is no display SDL makes do with one that nobody sees.
        if (w && (driver == "offscreen" || driver == "dummy") && !SDL_getenv("SDL_VIDEODRIVER")) {
            SDL_DestroyWindow(std::exchange(w, nullptr));
            SDL_SetError("only one that cannot be seen");
        }
    }
    if (!w) {
        why = std::string("There is no display to open a window on (") + SDL_GetError() + ")";
        SDL_QuitSubSystem(SDL_INIT_VIDEO);
        return nullptr;
    }
    return new Window(app, w, o);
}

Window::Window(App& app, SDL_Window* w, const WindowOptions& o)
    : app_(app), window_(w), hand_(SDL_CreateSystemCursor(SDL_SYSTEM_CURSOR_HAND)) {
    SDL_SetWindowMinimumSize(w, 480, 320);
    if (o.icon) {
        const int width = o.icon->width(), height = o.icon->height();
        std::string pixels = o.icon->straight();
        SDL_Surface* icon = SDL_CreateRGBSurfaceWithFormatFrom(pixels.data(), width, height, 32, width * 4,
                                                               SDL_PIXELFORMAT_ARGB32);
        SDL_SetWindowIcon(w, icon);
        SDL_FreeSurface(icon);
    }
    app.stage->readClipboard = [] {
        char* text = SDL_GetClipboardText();
        std::string copy = text ? text : "";
        SDL_free(text);
        return copy;
    };
    app.stage->writeClipboard = [](std::string_view s) { SDL_SetClipboardText(std::string(s).c_str()); };
    SDL_StopTextInput();
    fit();
}
Window::~Window() {
    SDL_FreeCursor(hand_);
    if (SDL_Renderer* card = SDL_GetRenderer(window_)) SDL_DestroyRenderer(card);  // and the picture on it
    SDL_DestroyWindow(window_);
    SDL_QuitSubSystem(SDL_INIT_VIDEO);
}

void Window::setFullscreen(bool on) {
    SDL_Rect before{left_, top_, 0, 0}, now;
    SDL_GetWindowSize(window_, &before.w, &before.h);
    SDL_SetWindowFullscreen(window_, on ? SDL_WINDOW_FULLSCREEN_DESKTOP : 0);
    SDL_GetWindowPosition(window_, &now.x, &now.y);
    SDL_GetWindowSize(window_, &now.w, &now.h);
    // Off the screen that it has filled: it stood on another one, which may have been unplugged since.
    if (!on && !SDL_HasIntersection(&before, &now)) SDL_SetWindowPosition(window_, left_, top_);
}
bool Window::fullscreen() const { return SDL_GetWindowFlags(window_) & SDL_WINDOW_FULLSCREEN_DESKTOP; }

void Window::fit() {
    lookAtScreen(window_);
    int w, h;
    SDL_GetWindowSizeInPixels(window_, &w, &h);
    density_ = densityOf(window_);
    whole_ = true;
    if (SDL_Renderer* card = SDL_GetRenderer(window_)) {
        SDL_DestroyTexture(picture_);
        picture_ = SDL_CreateTexture(card, SDL_PIXELFORMAT_XRGB8888, SDL_TEXTUREACCESS_STATIC, w, h);
    }
    if (w != app_.stage->width() || h != app_.stage->height()) app_.stage->resize(w, h);
}
void Window::setVisible(bool v) {
    if (std::exchange(visible_, v) == v) return;
    (v ? app_.activated : app_.deactivated).emit();
}

// As keys.h counts them. A letter's key stays that letter's while the keyboard writes another script: or
// nobody could paste there.
static int keyOf(const SDL_Keysym& key) {
    if (key.sym == SDLK_KP_ENTER) return Key::Enter;
    const bool foreign = key.sym > 127 && !(key.sym & SDLK_SCANCODE_MASK);
    const bool letter = key.scancode >= SDL_SCANCODE_A && key.scancode <= SDL_SCANCODE_Z;
    return foreign && letter ? 'a' + (key.scancode - SDL_SCANCODE_A) : key.sym;
}

void Window::input() {
    Stage& s = *app_.stage;
    bool resized = false;
    bool command = false;  // the last event was a letter with Ctrl, which some keyboards write as well
    for (SDL_Event e; SDL_PollEvent(&e);) {
        if (e.type == SDL_KEYDOWN || e.type == SDL_KEYUP) held_ = e.key.keysym.mod;
        PointerEvent p;
        p.shift = held_ & KMOD_SHIFT;
        p.ctrl = held_ & KMOD_CTRL;
        const auto at = [&](const auto& event) {
            return Point{float(event.x) * density_, float(event.y) * density_};
        };
        const auto button = [&] {
            return e.button.button == SDL_BUTTON_RIGHT ? 2 : e.button.button == SDL_BUTTON_MIDDLE ? 1 : 0;
        };
        switch (e.type) {
            case SDL_MOUSEMOTION:
                s.pointerMove(at(e.motion), p);
                break;
            case SDL_MOUSEBUTTONDOWN:
                s.pointerDown(at(e.button), button(), p);
                break;
            case SDL_MOUSEBUTTONUP:
                s.pointerUp(at(e.button), button(), p);
                if (e.button.which == SDL_TOUCH_MOUSEID) s.pointerLeft();
                break;
            case SDL_MOUSEWHEEL:
                s.pointerWheel(s.pointer(), e.wheel.preciseY, p);
                break;
            case SDL_KEYDOWN:
            case SDL_KEYUP: {
                KeyEvent k;
                k.key = keyOf(e.key.keysym);
                k.shift = p.shift;
                k.ctrl = p.ctrl;
                k.repeat = e.key.repeat;
                s.key(e.type == SDL_KEYDOWN, k);
                break;
            }
            case SDL_TEXTINPUT:
                if (!command) s.text(e.text.text);
                break;
            case SDL_TEXTEDITING:
                s.compose(e.edit.text, e.edit.start);
                break;
            case SDL_TEXTEDITING_EXT:  // a longer one
                s.compose(e.editExt.text, e.editExt.start);
                SDL_free(e.editExt.text);
                break;
            case SDL_WINDOWEVENT:
                switch (e.window.event) {
                    case SDL_WINDOWEVENT_SIZE_CHANGED:
                    case SDL_WINDOWEVENT_DISPLAY_CHANGED:
                        resized = true;
                        break;
                    case SDL_WINDOWEVENT_MOVED:
                        left_ = e.window.data1;
                        top_ = e.window.data2;
                        break;
                    case SDL_WINDOWEVENT_EXPOSED:
                        whole_ = true;
                        break;
                    case SDL_WINDOWEVENT_LEAVE:
                        s.pointerLeft();
                        break;
                    case SDL_WINDOWEVENT_MINIMIZED:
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
        const bool letter = e.type == SDL_KEYDOWN && !(e.key.keysym.sym & SDLK_SCANCODE_MASK);
        command = letter && p.ctrl && !(held_ & KMOD_ALT);  // with Alt as well it is AltGr
    }
    if (resized) fit();  // once, however many sizes it has had
    if (std::exchange(pointing_, s.hand()) != s.hand())
        SDL_SetCursor(s.hand() ? hand_ : SDL_GetDefaultCursor());
    followTyping();
}

// Keys are composed to letters only while a text is typed, and the system puts its window for that beside the
// caret.
void Window::followTyping() {
    const Stage& s = *app_.stage;
    const auto* field = typing(s) ? static_cast<const InputField*>(s.focused()) : nullptr;
    if (field) {
        const Rect r = field->worldMatrix() * field->caretArea();
        const IRect caret{int(r.x / density_), int(r.y / density_), int(r.right() / density_),
                          int(r.bottom() / density_)};
        const SDL_Rect place{caret.x0, caret.y0, caret.w(), caret.h()};
        if (std::exchange(caret_, caret) != caret) SDL_SetTextInputRect(&place);
    }
    if (std::exchange(field_, field) == field) return;
    field ? SDL_StartTextInput() : SDL_StopTextInput();
}

void Window::show(const std::vector<IRect>& changed) {
    if (changed.empty() && !whole_) return;
    const Bitmap& screen = app_.stage->screen();
    std::vector<SDL_Rect> parts;
    for (const IRect& r : changed) parts.push_back({r.x0, r.y0, r.w(), r.h()});
    if (whole_) parts = {{0, 0, screen.width(), screen.height()}};
    whole_ = false;
    if (SDL_Renderer* card = SDL_GetRenderer(window_)) {
        for (const SDL_Rect& r : parts)
            SDL_UpdateTexture(picture_, &r, screen.pixels() + r.y * screen.stride() + r.x,
                              screen.stride() * 4);
        SDL_RenderCopy(card, picture_, nullptr, nullptr);
        SDL_RenderPresent(card);
        return;
    }
    SDL_Surface* to = SDL_GetWindowSurface(window_);
    if (!to) return;
    SDL_Surface* from = SDL_CreateRGBSurfaceWithFormatFrom(const_cast<uint32_t*>(screen.pixels()),
                                                           screen.width(), screen.height(), 32,
                                                           screen.stride() * 4, SDL_PIXELFORMAT_XRGB8888);
    for (SDL_Rect& r : parts) {
        SDL_Rect at = r;  // cut by the window while it becomes smaller
        SDL_BlitSurface(from, &r, to, &at);
        r = at;
    }
    SDL_UpdateWindowSurfaceRects(window_, parts.data(), int(parts.size()));
    SDL_FreeSurface(from);
}

}  // namespace platform
