#pragma once

#include "runtime/File.h"
#include "runtime/Loop.h"

#include <string>

namespace runtime {

// Lets one program run for each folder. A program that is started later hands its arguments to the running one and
// ends.
class Launches {
public:
    explicit Launches(const Folder& folder);
    ~Launches();
    Launches(const Launches&) = delete;
    Launches& operator=(const Launches&) = delete;

    // Returns true if no other program runs; from then on this is the running one. Returns false if the running program
    // has taken the arguments. Waits for a program that is ending, and throws an error with the text NO_ANSWER if the
    // running one neither ends nor listens.
    bool isFirst(const std::vector<std::string>& arguments);
    static constexpr auto NO_ANSWER = "The game runs already, but doesn't answer.";

    // Calls back with the arguments of later launches until the scope ends. After that, a new launch waits for the end
    // of this program. Call this only after isFirst() has returned true.
    void listen(Scope& scope, Fn<void(const std::vector<std::string>&)> launched);

private:
    // Returns the pipe to which the arguments were written, which the caller closes, or a negative number if that
    // failed.
    int write(const std::vector<std::string>& arguments) const;
    std::string read() const; // returns what has arrived in the pipe, without waiting

    std::filesystem::path _path; // of the pipe through which the running program gets arguments
    int _lock = -1; // released at the end of the program, even after a crash
    int _pipe = -1;
    std::string _heard; // what was read from the pipe, up to an incomplete line
};

}
