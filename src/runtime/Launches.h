#pragma once

#include "runtime/File.h"
#include "runtime/Loop.h"

#include <string>

namespace runtime {

// One program for each folder: who is started later hands his arguments to the one that runs, and ends.
class Launches {
public:
    explicit Launches(const Folder& folder);
    ~Launches();
    Launches(const Launches&) = delete;
    Launches& operator=(const Launches&) = delete;

    // False when another program has taken the arguments. Waits for one that is ending, and throws when it neither ends
    // nor listens.
    bool isFirst(const std::vector<std::string>& arguments);

    // Gets the arguments of later launches, until the scope ends: who comes then waits for the end of the program.
    void listen(Scope& scope, Fn<void(const std::vector<std::string>&)> launched);

private:
    // The pipe with the line, or a negative number.
    int write(const std::vector<std::string>& arguments) const;
    std::string read() const;

    std::filesystem::path _path;
    int _lock = -1; // ends with the program, however that ends
    int _pipe = -1;
    std::string _heard;
};

}
