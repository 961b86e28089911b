/*
 * Hands log messages, after redact(), to the listeners of one signal that belongs to the running
 * program.
 */
#include "core/PromiseLog.h"

#include "core/Program.h"
#include "core/Redaction.h"

namespace core {

using Loggers = Signal<std::string, int, std::string, std::vector<Value>>;
// Found by its type alone: shared() with the same Signal type elsewhere would return these
// listeners.
static Loggers& loggers() { return Program::current().shared<Loggers>(); }

Handle registerLogger(Scope& scope, PromiseLogger logger) { return loggers().listen(scope, std::move(logger)); }
bool hasLoggers() { return !loggers().empty(); }

void log(const std::string& category, int level, const std::string& message, const std::vector<Value>& more)
{
    loggers().dispatch(category, level, redact(message), more);
}

}
