#include "core/Promises.h"

#include "core/Program.h"
#include "core/Redaction.h"

namespace core {

Promise<> delayTween(const Ref<Animation>& animation, bool safe)
{
    if (!animation || animation->duration() == Millis(0))
        return resolvedWith();
    if (safe)
        return delay(animation->duration());
    const Deferred<> deferred;
    const auto former = animation->on(Animation::Event::Complete);
    animation->on(Animation::Event::Complete) = [deferred, former](Animation& ended) {
        former(ended);
        ended.on(Animation::Event::Complete) = former;
        deferred.resolve();
    };
    return deferred.promise();
}

using Loggers = Signal<std::string, int, std::string, std::vector<Value>>;
static Loggers& loggers() { return Program::current().shared<Loggers>(); }

Handle registerLogger(Scope& scope, PromiseLogger logger) { return loggers().listen(scope, std::move(logger)); }
bool hasLoggers() { return !loggers().empty(); }

void log(const std::string& category, int level, const std::string& message, const std::vector<Value>& more)
{
    loggers().dispatch(category, level, redact(message), more);
}

}
