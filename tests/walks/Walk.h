#pragma once

#include "Scratch.h"
#include "core/Program.h"
#include "runtime/display/Window.h"

#include <cstdlib>
#include <functional>
#include <optional>

// Uses a program as a person would, by what the program shows. The window is off screen, and the clock moves by hand.
// Mouse and fingers move in the steps that real devices report, and tremble when they tap. A file has one command a
// line, and comments after #:
//   size 960 640                             the size of the window; before boot
//   boot | boot until "Text"                 start, and wait until it is ready, or until the text shows; once more:
//                                            quit, and start again
//   boot after 86400s                        quit, and start again that much later
//   wait 3s | until "Text"                   move the clock; until the text shows, for 60 s at most
//   tap "Play" | tap @name | tap 120,300     by shown text, by the name of an object, by a point
//   mouse | fingers                          what touches the screen from now on; fingers at first
//   drag 100,300 400,300 | drag @ball @goal  the hand rests before it lets go; a number sets the pixels a second
//   fling 100,300 400,300                    the same, but lets go on the way
//   follow "Bears" 0,-200                    drag the thing so far, slowly, and half of the way back, fast: it has to
//                                            stay under the hand
//   wheel 480,320 -3 | wheel 480,320 0 -3    so many lines down, and to the side | pinch 480,320 2.0
//   type "Bears" | key back | key ctrl+alt+F | key escape 900ms
//   expect "Training" | expect none "Error"  shown on screen now
//   shot home.png | tree home.txt            a picture; the visible tree as text
//   compare                                  draw each frame twice, over the last one and all anew: both have to look
//                                            the same; before boot. COMPARE=10 does so in every walk, with each tenth
//                                            frame
class Walk {
public:
    // What a walk has started. It ends when this is destroyed.
    struct Started {
        std::shared_ptr<void> program;
        std::function<bool()> ready = [] { return true; };
        // Returns the object in whose coordinates points are given; null for the stage.
        std::function<runtime::DisplayObject*()> root = [] { return nullptr; };
    };
    using Start = std::function<Started(runtime::Window&)>;
    using Words = std::vector<std::string>;
    using Command = std::function<void(const Words&)>;

    explicit Walk(Start start);
    // Walks on a device that keeps its files when the walk is over.
    Walk(Start start, runtime::Folder storage, double date);
    ~Walk();

    // Adds a command that only this program knows.
    void add(const std::string& name, Command command) { _commands[name] = std::move(command); }
    // Performs a file's lines. Throws an error that names the line that failed.
    void run(const std::string& file);
    // Performs a single line. Also throws if the program has let an exception go meanwhile.
    void perform(const std::string& line);
    // Splits at blanks that aren't quoted, up to a comment.
    static Words split(const std::string& line);
    static runtime::Millis span(const std::string& text);
    static std::string className(const runtime::DisplayObject& object);
    // Walks through each file with a fresh program. Returns 1 if one fails.
    static int main(int argc, char** argv, const std::function<std::unique_ptr<Walk>()>& make);

    // Lets time pass: by hand, or really if the program's clock is that of the device.
    static void pass(runtime::Millis span);

    // Starts the program without waiting. The returned function tells whether the program is ready.
    const std::function<bool()>& start();
    // Runs what is due. Throws if the program has let an exception go.
    void runDue();
    // Ends the program.
    void close();

    core::Program& program() { return _program; }
    runtime::Window& window();
    // Returns all objects that show in the window, from the lowest to the highest.
    std::vector<runtime::DisplayObject*> shown();
    // Returns a point of the stage as commands name it.
    std::string nameOf(runtime::Point place) const;

private:
    void addCommands();
    void watch();
    void boot(const Words& words);
    void wait(const Words& words);
    void until(const std::string& text);
    void tap(const Words& words);
    void drag(const Words& words);
    void fling(const Words& words);
    void follow(const Words& words);
    void pinch(const Words& words);
    void key(const Words& words);
    void expect(const Words& words);
    void tree(const Words& words);

    void until(const std::function<bool()>& done, const std::string& what);
    void frame();
    bool compare();
    // Returns the place as the device reports it.
    runtime::Point reported(runtime::Point place) const;
    void press(runtime::Point place);
    // Called in each frame with the hand's place on its way.
    using Watch = std::function<void(runtime::Point hand)>;
    void lead(runtime::Point from, runtime::Point to, double speed, const Watch& watch = {});
    void release(runtime::Point place);
    void follow(const runtime::DisplayObject& held, runtime::Point way, double speed);
    runtime::Point point(const std::string& text);
    runtime::Point find(const std::string& target);
    runtime::DisplayObject& objectShown(const std::string& target);
    runtime::DisplayObject* textShown(const std::string& text, bool whole);

    std::optional<Scratch> _scratch;
    core::Program _program; // with the files that came with it
    Start _start;
    std::map<std::string, Command> _commands;
    std::optional<std::string> _failure; // an error that no callback caught
    std::int64_t _hand = 0; // the number of the hand's touches
    // One of so many frames is drawn twice, to compare; 0 for none.
    int _comparedOf = std::getenv("COMPARE") ? std::atoi(std::getenv("COMPARE")) : 0;
    int _frames = 0;
    int _width = 960;
    int _height = 640;
    std::unique_ptr<runtime::Window> _window;
    Started _started;
};
