/*
 * Writes each event to its file at once and keeps the counters for the summary.
 */
#include "Report.h"

#include <iostream>
#include <string>

void Report::step(const std::string& line)
{
    ++_step;
    // Flushed before the command runs, so a command that crashes the program is still the last
    // line of the file.
    _steps << line << std::endl;
}

void Report::call(const std::string& call, const runtime::Value& fields, const std::string& outcome)
{
    _calls << _step << " " << call;
    // Long values are cut to 80 characters to keep one call on one line.
    for (const auto& [name, value] : fields.entries())
        if (name != "sid" && name != "method")
            _calls << " " << name << "=" << value.toText().substr(0, 80);
    _calls << " -> " << outcome << std::endl;
}

void Report::fail(const std::string& kind, const std::string& detail)
{
    ++_failures;
    const std::string line = "FAIL " + kind + " at step " + std::to_string(_step) + ": " + detail.substr(0, 1500);
    std::cout << line << std::endl;
    _log << line << std::endl;
}

void Report::printSummary() const
{
    std::cout << _step << " steps, " << _failures << " failures;";
    for (const auto& [what, times] : _counts)
        std::cout << " " << what << " " << times;
    std::cout << std::endl;
}
