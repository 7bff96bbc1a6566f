// The system's window: shows the stage, and tells it what the player does.
#pragma once
#include "platform/device/app.h"

struct SDL_Cursor;
struct SDL_Texture;
struct SDL_Window;

namespace platform {

class Window {
public:
    // Null if it cannot be opened; then `why` tells the reason.
    static Window* open(App& app, const WindowOptions& options, std::string& why);
    ~Window();
    void input();
    void show(const std::vector<IRect>& changed);  // those parts of the stage's picture
    bool visible() const { return visible_; }
    void setFullscreen(bool on);
    bool fullscreen() const;

private:
    Window(App& app, SDL_Window* window, const WindowOptions& options);
    void fit();
    void fillScreen(bool on);
    void setVisible(bool visible);
    void followTyping();
    App& app_;
    SDL_Window* window_;
    SDL_Cursor* hand_;
    SDL_Texture* picture_ = nullptr;  // of the stage, where the graphics card shows it
    float density_ = 1;               // pixels for each point in which the system measures places
    int left_ = 0, top_ = 0;          // where the window is; SDL does not know it on a full screen
    IRect framed_;                    // where it is on a screen that it has filled by itself
    bool visible_ = true;
    bool lost_ = false;                     // the window went away under a held button
    bool whole_ = true;                     // all of the picture must be shown anew
    bool pointing_ = false;                 // the pointer is a hand
    const DisplayObject* field_ = nullptr;  // in which text is being typed
    IRect caret_;                           // its place there
    int held_ = 0;                          // Shift and the like, as of the last key
};

}  // namespace platform
