#pragma once

#include "runtime/Value.h"

#include <fstream>
#include <map>
#include <string>

// Records a random game in the current folder: steps.walk has its commands and can be played again, game.log has the
// log and all failures, and calls.log has the calls to the server.
class Report {
public:
    // Records a command before it is performed.
    void step(const std::string& line);
    int steps() const { return _step; }

    void log(const std::string& line) { _log << line << std::endl; }
    // Records a call to the server. The outcome is "ok" or an error.
    void call(const std::string& call, const runtime::Value& fields, const std::string& outcome);
    // Counts something for the summary.
    void count(const std::string& what) { ++_counts[what]; }

    // Prints and records a failure.
    void fail(const std::string& kind, const std::string& detail);
    int failures() const { return _failures; }
    void printSummary() const;

private:
    std::ofstream _steps { "steps.walk" };
    std::ofstream _log { "game.log" };
    std::ofstream _calls { "calls.log" };
    std::map<std::string, int> _counts;
    int _step = 0;
    int _failures = 0;
};
