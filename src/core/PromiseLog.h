#pragma once

#include "core/Deferred.h"

namespace core {

// A game's own loggers, which hear how its promises end. They have nothing to do with Log.

struct LogLevel {
    static constexpr int DEBUG = 2, INFO = 4, WARN = 6, ERROR = 8, FATAL = 1000;
};
using PromiseLogger
    = Fn<void(const std::string& category, int level, const std::string& message, const std::vector<Value>& more)>;
// From now on, the logger is called by log() and by Promise::log().
Handle registerLogger(Scope& scope, PromiseLogger logger);
bool hasLoggers();
void log(const std::string& category, int level, const std::string& message, const std::vector<Value>& more = {});

template <class T> Promise<T> Promise<T>::log(std::string category, std::string identifier) const
{
    if (identifier.empty())
        identifier = "Promise";
    return always([=](Resolver& settled) {
        if (!hasLoggers())
            return;
        if (settled.rejected()) {
            const auto reason = settled.failure().toString();
            return core::log(category, LogLevel::ERROR, identifier + " rejected with reason: " + reason);
        }
        // A value without a text form is shown by its class.
        std::string value(classNameOf<T>());
        if constexpr (std::constructible_from<Value, const Held<T>&>)
            value = textOf(valueIn(settled));
        core::log(category, LogLevel::DEBUG, identifier + " resolved with value: " + value);
    });
}

}
