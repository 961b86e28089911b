/*
 * Builds log lines, filters them and keeps them in a trace for error reports. A call such as
 * info() first asks writes(), which checks levels and rules, then joins its values and hands them
 * to write(), which takes out secrets before the line reaches the trace, the error stream or the
 * listener. Settings, rules, timers, secrets and the trace are in one Book that the loggers share
 * through the current Program.
 */
#include "core/Log.h"

#include "core/Program.h"
#include "core/Redaction.h"
#include "core/StringUtils.h"
#include "core/TimeUtils.h"
#include "runtime/Json.h"

#include <algorithm>
#include <array>
#include <cmath>
#include <iostream>
#include <map>
#include <set>

namespace core {

std::string textOf(const Value& value) { return value.isRecord() ? writeJson(value) : value.toText(); }

std::string textOf(const std::vector<std::string>& texts)
{
    return Value(std::vector<Value>(texts.begin(), texts.end())).toText();
}

LogRestriction::LogRestriction(std::string_view rule)
{
    if (rule.ends_with(".*"))
        pack = rule.substr(0, rule.size() - 2);
    else
        name = rule;
}

static std::string localDate(double date)
{
    const auto local = TimeUtils::localTime(date);
    std::array<char, 64> text {};
    return { text.data(), std::strftime(text.data(), text.size(), "%x %X", &local) };
}

// A long trace keeps its beginning, which tells how the program started, and its end. Reports send less of both.
constexpr std::size_t START_KEPT = 200'000, MOST_KEPT = 1'000'000, END_KEPT = 500'000;

static void shorten(std::string& traces)
{
    if (traces.size() <= MOST_KEPT)
        return;
    // Both cuts are made after a line break. A trace just over 1,000,000 characters loses about
    // 300,000 from its middle, so the next cut comes only after about that many more.
    const auto start = traces.find('\n', START_KEPT) + 1, end = traces.find('\n', traces.size() - END_KEPT) + 1;
    traces.replace(start, end - start, "[...]\n");
}

struct Log::Book {
    Settings settings {
        .logListener = {}, .errorListener = {}, .timeFormatter = TimeUtils::createTimeFormatter("{m}:{s}")
    };
    // Lines show only the time since the start, so the trace opens with the date that they count
    // from.
    std::string traces = localDate(Program::current().clock.now()) + "\n";
    std::string errorMessage = "null";
    std::vector<LogRestriction> rules;
    std::map<std::pair<const Log*, std::string>, Millis> timers;
    std::set<std::string> secrets;
    bool listening = false;
};

Log::Book& Log::book() { return Program::current().shared<Book>(); }
Log::Settings& Log::settings() { return book().settings; }

Log::Log(std::string_view scope, bool isClass, unsigned level)
    : _class(isClass ? scope : "")
    , _name(isClass ? scope.substr(scope.rfind(':') + 1) : scope)
    , _logLevel(level)
{
}

const Log& Log::loggerFor(std::string_view scope, bool isClass, unsigned level)
{
    // Keyed by the name without namespaces, so the first class of a name also decides which
    // namespace rules apply. Map entries don't move, so the returned references, and the logger
    // addresses that timers use as keys, stay valid.
    static std::map<std::string, Log> loggers;
    Log made(scope, isClass, level);
    const auto name = made._name;
    return loggers.try_emplace(name, std::move(made)).first->second;
}

const Log& Log::instance()
{
    // Not in the map of loggerFor(): a logger made with the name "null" is another object, and the
    // rules do apply to it.
    static const Log global("null", false, LOG_LEVEL_ALL);
    return global;
}

bool Log::writes(unsigned level) const
{
    // Must come first, since the settings and rules are reached through the current program.
    if (!Program::running())
        return false;
    if (level == LOG_LEVEL_TELEMETRY)
        return true;
    // Errors pass the rules but not the levels: a globalLogLevel of 5 drops them too.
    return level >= _logLevel && level >= settings().globalLogLevel && (level >= LOG_LEVEL_ERROR || enabled());
}

bool Log::enabled() const
{
    const auto& rules = book().rules;
    // Every rule must agree. Two only() rules for different classes therefore silence both, since
    // neither logger fits the other's rule.
    return this == &instance()
        || std::ranges::all_of(rules, [this](const auto& rule) { return concerns(rule) == rule.inclusive; });
}

bool Log::concerns(const LogRestriction& rule) const
{
    if (!rule.clas.empty())
        return _class == rule.clas;
    if (rule.pack.empty())
        return nameField() == rule.name;
    // "game.ui" becomes "game::ui". The "::" added at the end keeps "game" from matching
    // "gameplay::Team". A logger without a class never fits.
    std::string inside;
    for (const char letter : rule.pack)
        inside += letter == '.' ? "::" : std::string(1, letter);
    return _class.starts_with(inside + "::");
}

std::string Log::nameField() const
{
    // Rules by name are compared with this padded form, so a change of logNameLength also changes
    // which of them fit.
    return _name.empty() ? "" : " " + StringUtils::normalize(_name, settings().logNameLength, " ", "..", 0.5);
}

void Log::write(unsigned level, std::string_view text) const
{
    // The level is the index, so a new level needs a mark at its place.
    constexpr std::array MARKS { "  ", " d", "  ", " !", " ERROR ", " FATAL ", " T" };
    auto& book = Log::book();
    const auto time = book.settings.timeFormatter(Program::current().clock.elapsed());
    const auto line = withoutSecrets(time + MARKS[level] + nameField().append(text));
    book.traces.append(line).append("\n");
    shorten(book.traces);
    if (level >= LOG_LEVEL_ERROR)
        std::cerr << line << std::endl;
    // Lines that the listener itself writes go only to the trace.
    if (std::exchange(book.listening, true))
        return;
    try {
        book.settings.logListener(line);
    } catch (...) {
        // Without this reset, one exception would keep the listener from being called again.
        // line() catches what is thrown on, and the trace has the line already.
        book.listening = false;
        throw;
    }
    book.listening = false;
}

void Log::time(const std::string& name) const
{
    book().timers.try_emplace({ this, name }, Program::current().clock.elapsed());
}

double Log::timeEnd(const std::string& name) const
{
    // Taking the timer out lets time() start it anew, and makes a second timeEnd() return 0.
    const auto timer = book().timers.extract({ this, name });
    if (!timer)
        return 0;
    const double elapsed = (Program::current().clock.elapsed() - timer.mapped()).count();
    telemetry("Time: " + name + " " + textOf(std::floor(elapsed)) + "ms");
    return elapsed;
}

std::string Log::logs() { return errorMessage() + "\n" + std::string(28, '-') + "\n" + traces(); }
const std::string& Log::traces() { return book().traces; }
const std::string& Log::errorMessage() { return book().errorMessage; }
void Log::setErrorMessage(std::string_view message) { book().errorMessage = withoutSecrets(message); }

void Log::hide(std::string secret)
{
    // An empty text is found at every position, so the loop in withoutSecrets() would never end.
    if (!secret.empty())
        book().secrets.insert(std::move(secret));
}

std::string Log::withoutSecrets(std::string_view text)
{
    auto shown = redact(text);
    for (const auto& secret : book().secrets)
        for (auto at = shown.find(secret); at != shown.npos; at = shown.find(secret, at))
            shown.replace(at, secret.size(), "***");
    return shown;
}

void Log::logUncaughtErrors(Fn<void(const Failure& failure)> listener)
{
    if (listener)
        settings().errorListener = std::move(listener);
    Program::current().loop.uncaught = [](const std::exception_ptr& thrown) {
        const auto failure = Failure::of(thrown);
        const auto text = (failure.isError() ? "" : "Unknown error: ") + failure.toString();
        instance().error("Uncaught " + text);
        // Set before the listener is called, so that a report it makes from logs() begins with
        // this failure.
        setErrorMessage(text);
        try {
            settings().errorListener(failure);
        } catch (...) {
            // An exception that left this function would end the program.
            instance().error("logUncaughtErrors: the listener failed", Failure::caught());
        }
    };
}

void Log::only(std::vector<LogRestriction> rules)
{
    for (auto& rule : rules)
        rule.inclusive = true;
    // except() only appends the rules and leaves their inclusive flag as it is, so the flag set
    // above makes the difference.
    except(std::move(rules));
}

void Log::except(std::vector<LogRestriction> rules) { std::ranges::move(rules, std::back_inserter(book().rules)); }

}
