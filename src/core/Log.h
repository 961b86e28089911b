#pragma once

#include "core/Failure.h"
#include "runtime/Clock.h"
#include "runtime/Fn.h"

#include <vector>

namespace core {

// The name of a class with its namespaces: "core::Log".
template <class T> constexpr std::string_view classNameOf()
{
    constexpr std::string_view here = __PRETTY_FUNCTION__;
    constexpr auto start = here.find("T = ") + 4;
    return here.substr(start, here.size() - start - 1);
}

// Returns the text of a value for log lines: JSON for a record, the plain text form for anything else.
std::string textOf(const Value& value);
std::string textOf(const std::vector<std::string>& texts);
template <class T> std::string textOf(const T& value)
{
    if constexpr (requires { value.toString(); })
        return value.toString();
    else
        return textOf(Value(value));
}

// A rule that lets only certain loggers write, or keeps them from writing. Errors, telemetry and the lines
// of Log::instance() are written anyway.
struct LogRestriction {
    // "game.*" stands for a namespace. Any other text is the name of a logger with all blanks that log lines show
    // around it: " Resolver       ".
    LogRestriction(std::string_view rule);
    LogRestriction(const char* rule)
        : LogRestriction(std::string_view(rule))
    {
    }
    template <class T> static LogRestriction of()
    {
        LogRestriction rule("");
        rule.clas = classNameOf<T>();
        return rule;
    }

    bool inclusive = false; // true for Log::only(), false for Log::except()
    std::string pack; // a namespace; only one of these three is set
    std::string name; // as log lines show it
    std::string clas; // with its namespaces
};

// Writes log lines that show the time and the name of a class: `log<CTeam>().warn("...")`. All loggers write to one
// trace, which loses its middle when it gets long. Error reports contain the trace, so secrets are taken out of each
// line.
class Log {
public:
    static constexpr unsigned LOG_LEVEL_ALL = 0;
    static constexpr unsigned LOG_LEVEL_DEBUG = 1;
    static constexpr unsigned LOG_LEVEL_INFO = 2;
    static constexpr unsigned LOG_LEVEL_WARN = 3;
    static constexpr unsigned LOG_LEVEL_ERROR = 4;
    static constexpr unsigned LOG_LEVEL_FATAL = 5;
    static constexpr unsigned LOG_LEVEL_TELEMETRY = 6;

    // What the loggers of a program share.
    struct Settings {
        unsigned globalLogLevel = LOG_LEVEL_INFO; // lower lines are dropped
        std::size_t logNameLength = 15; // the characters that a line has for the logger's name
        Fn<void(const std::string& line)>
            logListener; // called with each written line, except those that it writes itself
        Fn<void(const Failure& failure)> errorListener; // called with uncaught exceptions after logUncaughtErrors()
        Fn<std::string(Millis sinceStart)> timeFormatter;
    };
    static Settings& settings();

    // Returns the logger of a class or a name. Only the first call sets its level, beneath which it drops lines.
    // Classes of the same name in different namespaces share one logger.
    template <class T> static const Log& using_(unsigned level = LOG_LEVEL_ALL)
    {
        return loggerFor(classNameOf<T>(), true, level);
    }
    static const Log& using_(std::string_view name, unsigned level = LOG_LEVEL_ALL)
    {
        return loggerFor(name, false, level);
    }
    // Returns the logger for lines that belong to no class.
    static const Log& instance();

    template <class... Values> void debug(const Values&... values) const { line(LOG_LEVEL_DEBUG, values...); }
    template <class... Values> void info(const Values&... values) const { line(LOG_LEVEL_INFO, values...); }
    template <class... Values> void warn(const Values&... values) const { line(LOG_LEVEL_WARN, values...); }
    template <class... Values> void error(const Values&... values) const { line(LOG_LEVEL_ERROR, values...); }
    template <class... Values> void fatal(const Values&... values) const { line(LOG_LEVEL_FATAL, values...); }
    template <class... Values> void telemetry(const Values&... values) const { line(LOG_LEVEL_TELEMETRY, values...); }

    // Starts a timer of this logger, unless it is running.
    void time(const std::string& name) const;
    // Ends a timer of this logger, logs its milliseconds and returns them. Returns 0 if the timer was not started.
    double timeEnd(const std::string& name) const;

    // Replaces this text by "***" in all later lines and error messages.
    static void hide(std::string secret);

    // Returns errorMessage(), followed by the trace.
    static std::string logs();
    static const std::string& traces();
    // The failure that an error report is about: the last uncaught one, or what setErrorMessage() was given. "null" if
    // there is none.
    static const std::string& errorMessage();
    static void setErrorMessage(std::string_view message);

    // From now on, uncaught exceptions are logged and given to the listener, instead of ending the program.
    // Without a listener, the one in the settings stays.
    static void logUncaughtErrors(Fn<void(const Failure& failure)> listener = {});

    // Let only the loggers write that fit all these rules, or none that fits any of them. Earlier rules still hold.
    static void only(std::vector<LogRestriction> rules);
    static void except(std::vector<LogRestriction> rules);

private:
    struct Book;

    Log(std::string_view scope, bool isClass, unsigned level);
    static const Log& loggerFor(std::string_view scope, bool isClass, unsigned level);
    static Book& book();
    static std::string withoutSecrets(std::string_view text);

    template <class... Values> void line(unsigned level, const Values&... values) const
    {
        if (!writes(level))
            return;
        try {
            std::string text;
            ((text.append(" ").append(textOf(values))), ...);
            write(level, text);
        } catch (...) {
            // The line is dropped: logging must not make its caller fail.
        }
    }
    bool writes(unsigned level) const;
    bool enabled() const;
    bool concerns(const LogRestriction& rule) const;
    std::string nameField() const;
    void write(unsigned level, std::string_view text) const;

    std::string _class; // with its namespaces; empty if the logger belongs to no class
    std::string _name;
    unsigned _logLevel;
};

template <class Owner> const Log& log() { return Log::using_<Owner>(); }

}
