#pragma once

#include "runtime/Value.h"

#include <fstream>
#include <map>
#include <string>

// Records what was done and what came of it. The folder gets steps.walk, which can be played again, game.log, and
// calls.log with all calls to the server.
class Report {
public:
    void step(const std::string& line);
    int steps() const { return _step; }

    void log(const std::string& line) { _log << line << std::endl; }
    void call(const std::string& call, const runtime::Value& fields, const std::string& outcome);
    void count(const std::string& what) { ++_counts[what]; }

    void fail(const std::string& kind, const std::string& detail);
    int failures() const { return _failures; }
    void summary() const;

private:
    std::ofstream _steps { "steps.walk" };
    std::ofstream _log { "game.log" };
    std::ofstream _calls { "calls.log" };
    std::map<std::string, int> _counts;
    int _step = 0;
    int _failures = 0;
};
