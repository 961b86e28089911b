#pragma once

#include "Scratch.h"
#include "core/Program.h"
#include "runtime/display/Window.h"

#include <cstdlib>
#include <functional>
#include <optional>

// Drives a program from a file as a person would, by what it shows, off screen and with the clock in hand. Its hand is
// a real one: it moves as evenly as its device reports, and trembles when it taps. One command a line, # starts a
// comment:
//   size 960 640                             of the window; before boot
//   boot | boot until "Text"                 start, and wait until it is ready, or until the text shows; once more:
//                                            quit, and start again
//   boot after 86400s                        quit, and start again so much later
//   wait 3s | until "Text"                   move the clock; until the text shows, for 60 s at most
//   tap "Play" | tap @name | tap 120,300     by shown text, by the name of an object, by a point
//   mouse | fingers                          with what, from now on; fingers at first
//   drag 100,300 400,300 | drag @ball @goal  it rests there before it lets go; with a number, so many pixels a second
//   fling 100,300 400,300                    the same, but lets go on the way
//   follow "Bears" 0,-200                    drags that so far, slowly, and half of the way back, fast: it has to stay
//                                            under the hand
//   wheel 480,320 -3 | wheel 480,320 0 -3    by lines, and to the side | pinch 480,320 2.0
//   type "Bears" | key back | key ctrl+alt+F | key escape 900ms
//   expect "Training" | expect none "Error"  shown on screen now
//   shot home.png | tree home.txt            a picture; the visible tree as text
//   compare                                  draw each frame twice, over the last one and all anew: both have to look
//                                            the same; before boot. COMPARE=10 does so in every walk, with each tenth
//                                            frame
class Walk {
public:
    // What was started. It goes with this.
    struct Started {
        std::shared_ptr<void> program;
        std::function<bool()> ready = [] { return true; };
        // In whose coordinates points are given; the stage without it.
        std::function<runtime::DisplayObject*()> root = [] { return nullptr; };
    };
    using Start = std::function<Started(runtime::Window&)>;
    using Words = std::vector<std::string>;
    using Command = std::function<void(const Words&)>;

    explicit Walk(Start start);
    // On a device that keeps its files when the walk is over.
    Walk(Start start, runtime::Folder storage, double date);
    ~Walk();

    // One that only this program knows.
    void add(const std::string& name, Command command) { _commands[name] = std::move(command); }
    // Throws what tells the line that failed.
    void run(const std::string& file);
    // A single line. As settle() it throws, too, when the program let an exception go meanwhile.
    void perform(const std::string& line);
    // Parted by blanks, but not inside quotes, up to a comment.
    static Words split(const std::string& line);
    static runtime::Millis span(const std::string& text);
    static std::string className(const runtime::DisplayObject& object);
    // Walks through each file with a fresh program; 1 when one fails.
    static int main(int argc, char** argv, const std::function<std::unique_ptr<Walk>()>& make);

    // By hand, or as it does when the program's clock is the device's.
    static void pass(runtime::Millis span);

    // Without waiting until it is ready, which the function then tells.
    const std::function<bool()>& start();
    // Runs what is due.
    void settle();
    // Ends the program.
    void close();

    core::Program& program() { return _program; }
    runtime::Window& window();
    // What is on the window, from the lowest to the highest.
    std::vector<runtime::DisplayObject*> shown();
    // A point of the stage as commands name it.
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
    // As the device tells it.
    runtime::Point reported(runtime::Point place) const;
    void press(runtime::Point place);
    // The hand on its way, in each frame.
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
    std::optional<std::string> _failure; // that no callback caught
    std::int64_t _hand = 0; // the number of its touches
    // Of so many frames one is drawn twice; of 0, none.
    int _comparedOf = std::getenv("COMPARE") ? std::atoi(std::getenv("COMPARE")) : 0;
    int _frames = 0;
    int _width = 960;
    int _height = 640;
    std::unique_ptr<runtime::Window> _window;
    Started _started;
};
