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
//   size 960 640                             sets the size of the window
//   boot | boot until "Text"                 starts the program, and waits until it is ready or the text shows; quits a
//                                            running program first
//   boot after 86400s                        quits the program, and starts it again that much later
//   wait 3s                                  lets time pass
//   until "Text"                             waits until the text shows; fails after 60 s
//   tap "Play" | tap @name | tap 120,300     taps a shown text, the object with a name, or a point
//   mouse | fingers                          chooses what touches the screen from now on; fingers at first
//   drag 100,300 400,300 | drag @ball @goal  drags from the first place to the second, and rests before letting go; a
//                                            third number sets the speed in pixels a second
//   fling 100,300 400,300                    drags, and lets go without a rest
//   follow "Bears" 0,-200                    drags the thing that far, slowly, and half of the way back, fast; fails if
//                                            the thing doesn't stay under the hand
//   wheel 480,320 -3 | wheel 480,320 0 -3    scrolls three lines down, or three columns to the right
//   hold "Buy" | lift                        rests a thumb there until it is lifted; other commands go on meanwhile
//   pinch 480,320 2.0                        moves two fingers apart until their distance has doubled
//   type "Bears"                             types a text
//   key back | key ctrl+alt+F                presses a key
//   key escape 900ms                         holds a key
//   expect "Training" | expect none "Error"  fails if "Training" doesn't show, or if "Error" shows
//   shot home.png | tree home.txt            saves a picture of the window, or a list of all visible objects
//   compare                                  before boot: draws each frame twice, over the last frame and all anew, and
//                                            fails if they look different; COMPARE=10 in the environment does this in
//                                            every walk, with each tenth frame
class Walk {
public:
    // The program that a walk has started. Destroying this quits the program.
    struct Started {
        std::shared_ptr<void> program;
        // Returns whether the program is ready to be used.
        std::function<bool()> ready = [] { return true; };
        // Returns the object in whose coordinates commands give points, or null for the stage.
        std::function<runtime::DisplayObject*()> root = [] { return nullptr; };
    };
    using Start = std::function<Started(runtime::Window&)>;
    using Words = std::vector<std::string>;
    using Command = std::function<void(const Words&)>;

    // Stores the program's files in a folder that is removed after the walk.
    explicit Walk(Start start);
    // Stores the program's files in a folder that stays. The clock starts at the date, in milliseconds since 1970.
    Walk(Start start, runtime::Folder storage, double date);
    ~Walk();

    // Adds a command, or replaces the one of that name. It gets the words after its name.
    void add(const std::string& name, Command command) { _commands[name] = std::move(command); }
    // Performs the lines of a file. If one fails, throws an error that names it.
    void run(const std::string& file);
    // Performs a single line. Throws if it fails, or if the program didn't catch an exception meanwhile.
    void perform(const std::string& line);
    // Returns the words of a line without its comment. A quoted text is one word.
    static Words split(const std::string& line);
    // Reads a time such as "3s" or "200ms".
    static runtime::Millis span(const std::string& text);
    // Returns the name of the object's class without its namespace.
    static std::string className(const runtime::DisplayObject& object);
    // Performs each file that the arguments name, with a new walk. Stops at the first that fails, and then returns 1.
    static int main(int argc, char** argv, const std::function<std::unique_ptr<Walk>()>& make);

    // Moves the clock, or waits if the program uses the clock of the device.
    static void pass(runtime::Millis span);

    // Starts the program in a new window, and quits the former one. The returned function tells whether it is ready.
    const std::function<bool()>& start();
    // Runs what is due. Throws if the program didn't catch an exception.
    void runDue();
    // Quits the program.
    void close();

    core::Program& program() { return _program; }
    runtime::Window& window();
    // Returns all objects that show in the window, each before those that are drawn over it.
    std::vector<runtime::DisplayObject*> shown();
    // Returns a point of the stage as commands write it, such as "120,300".
    std::string nameOf(runtime::Point place) const;

private:
    void addCommands();
    // Notes errors that the program doesn't catch.
    void watchErrors();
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
    void passFrame();
    // Draws the frame twice if it is one of those to compare. Returns whether it was drawn.
    bool compare();
    // Returns the place as a device reports it: a mouse only knows whole pixels.
    runtime::Point reported(runtime::Point place) const;
    void press(runtime::Point place);
    // Moves the hand at a speed in pixels a second. After each frame, calls onFrame with the hand's place.
    using OnFrame = std::function<void(runtime::Point hand)>;
    void moveHand(runtime::Point from, runtime::Point to, double speed, const OnFrame& onFrame = {});
    void release(runtime::Point place);
    void follow(const runtime::DisplayObject& held, runtime::Point way, double speed);
    // Reads a point such as "120,300", and returns its place on the stage.
    runtime::Point point(const std::string& text);
    // Returns the place on the stage of a point, a shown text or "@name".
    runtime::Point find(const std::string& target);
    // Returns the object with a shown text or "@name". Throws if none shows.
    runtime::DisplayObject& objectShown(const std::string& target);
    // Returns the topmost object that shows the text, alone if `whole` is set, or else within a longer one; or null.
    runtime::DisplayObject* textShown(const std::string& text, bool whole);

    std::optional<Scratch> _scratch; // none if the program's files stay
    core::Program _program;
    Start _start;
    std::map<std::string, Command> _commands;
    std::optional<std::string> _failure; // the last error that the program didn't catch
    std::int64_t _hand = 0; // the id of the touches that mouse or finger make
    runtime::Point _thumb; // where it rests, or did last
    // One of so many frames is drawn twice, to compare both; 0 for none.
    int _comparedOf = std::getenv("COMPARE") ? std::atoi(std::getenv("COMPARE")) : 0;
    int _frames = 0;
    int _width = 960;
    int _height = 640;
    std::unique_ptr<runtime::Window> _window;
    Started _started;
};
