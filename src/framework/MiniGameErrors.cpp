/*
 * Shows failures to the manager and sends reports to the server, keeping the log on the device
 * when it can't be sent. An uncaught error enters at listenError(), which starts reportLog() and
 * then shows the message. If that report fails, the log goes into _unreportedError, and
 * reportPending() sends it when init() runs after a later start. All reports pass through
 * reportError(), which shortens the text and adds details of the member and the device.
 */
#include "framework/MiniGameErrors.h"

#include "core/Err.h"
#include "core/LangUtils.h"
#include "framework/MiniGame.h"
#include "framework/MiniGameBoot.h"
#include "framework/MiniGameMember.h"
#include "framework/MiniGameServer.h"
#include "framework/MiniGameUI.h"
#include "runtime/Json.h"
#include "services/ExternalAPI.h"
#include "services/config/ConfigAPI.h"
#include "services/device/DeviceAPI.h"
#include "services/errors/ErrorAPI.h"
#include "services/network/NetworkAPI.h"

namespace framework {

// Counted in bytes, without the marker that shortened() puts in the gap.
constexpr std::size_t REPORT_LENGTH = 150000;

void MiniGameErrors::construct()
{
    if (game.external().device->isUnlimitedSharedObject())
        _unreportedError = game.external().device->getLocalData("error");
    Log::logUncaughtErrors([this](const Failure& error) { listenError(error); });
}

// The listener from construct() holds a plain `this`, so it must be removed before this object
// goes away.
void MiniGameErrors::onDispose() { Log::settings().errorListener = nullptr; }

void MiniGameErrors::init()
{
    reportPending().silent();
    if (const auto pending = game.external().error->getPendingException(); !pending.empty())
        reportError(pending, "Pending exception").silent();
}

Promise<> MiniGameErrors::reportPending()
{
    if (!_unreportedError)
        co_return;
    co_await _unreportedError->load();
    if (!_unreportedError->data()["log"])
        co_return;
    co_await reportError(std::string(_unreportedError->data()["log"].text()), "Report on boot");
    // Reached only when the report succeeded: a failure leaves the coroutine at the line above,
    // and the log stays stored for the next start.
    _unreportedError->clear();
}

std::string MiniGameErrors::keyOf(const Failure& error) const
{
    // With the code "x", this tries "error.x" first and then "lib.error.x".
    for (const auto* family : { "error.", "lib.error." })
        if (const auto key = family + error.code(); game.lang.has(key))
            return key;
    return {};
}

bool MiniGameErrors::isExplained(const Failure& error) const
{
    return !error.isError() && error.code() != Err::UNKNOWN_ERROR && !keyOf(error).empty();
}

std::string MiniGameErrors::formatErrorMessage(const Failure& error) const
{
    const auto& code = error.code();
    std::string text = code.empty() ? error.toString() : code;
    if (const auto key = keyOf(error); !key.empty())
        text = game.lang.t(key, error.params());
    if (error.isError())
        text += "\n------------\n" + error.toString();
    return text;
}

void MiniGameErrors::handleError(const Failure& error, const std::string& text, bool rebootOnError)
{
    log<MiniGameErrors>().debug("handleError:", error, text);
    // Kind and code must both match, so a cancellation with a code of its own can still be shown.
    const bool cancelled = error.kind() == Failure::Kind::Cancelled && error.code() == Err::CANCELLED;
    if (cancelled || Err::isIgnored(error))
        return;
    log<MiniGameErrors>().info("handleError:", error, text);
    error.reportOnce(); // shown here, so it needs no report when it is thrown again
    try {
        // Warnings return here, so rebootOnError has no effect on them.
        if (Err::isWarning(error))
            return handleWarning(error, text);
        const auto closed = game.ui->showError(error, text);
        if (rebootOnError)
            closed.then(life(), [this] { game.booter->reboot(); });
    } catch (...) {
        // Nothing may escape from here, since getHandleError() still has to throw the original
        // error after this call.
        log<MiniGameErrors>().error("handleError: failed", Failure::caught());
    }
}

Fn<void(const Failure& error)> MiniGameErrors::getHandleError(std::string text, bool rebootOnError)
{
    // The Ref keeps this object alive for as long as the handler exists.
    return [self = Ref<MiniGameErrors>(this), text = std::move(text), rebootOnError](const Failure& error) {
        self->handleError(error, text, rebootOnError);
        throw error;
    };
}

std::string MiniGameErrors::errorTitle() const
{
    const auto title = game.lang.st("Error", "lib.error.title");
    return game.member->me ? title + " (" + LangUtils::titled(game.lang, "ID", game.memberId()) + ")" : title;
}

void MiniGameErrors::handleWarning(const Failure& error, const std::string& text, const std::string& title)
{
    game.ui->showWarning(error, text, title).silent();
}

Fn<void(const Failure& error)> MiniGameErrors::getHandleWarning(std::string text, std::string title)
{
    return [self = Ref<MiniGameErrors>(this), text = std::move(text), title = std::move(title)](const Failure& error) {
        self->handleWarning(error, text, title);
        throw error;
    };
}

// Reports only the first uncaught error: those that follow are mostly its consequences.
void MiniGameErrors::listenError(const Failure& error)
{
    // Cancellations are tested first, so they don't set _reported and use up the only report.
    if (error.isCancelled() || std::exchange(_reported, true))
        return;
    reportLog().otherwise(life(), [this] {
        if (!_unreportedError)
            return;
        // The log is read again here, so it can also hold lines written since the failed attempt,
        // such as the warning from reportError().
        _unreportedError->data().set("log", Log::logs());
        _unreportedError->save();
    });
    handleError(error, {}, true);
}

// Without an error the report is titled "Support", since the manager can also send it himself.
Promise<> MiniGameErrors::reportLog()
{
    const auto& error = Log::errorMessage();
    return reportError(Log::logs(), error == "null" ? "Support" : error);
}

// Returns the start and the end of a long text, cut at line ends where possible.
static std::string shortened(const std::string& text)
{
    constexpr auto HALF = REPORT_LENGTH / 2;
    if (text.size() <= REPORT_LENGTH)
        return text;
    // Takes the last line end up to byte 75000. One before byte 37500 would waste too much of the
    // half, so the cut is then made at 75000 exactly.
    auto head = text.rfind('\n', HALF);
    if (head == std::string::npos || head < HALF / 2)
        head = HALF;
    auto tail = text.find('\n', text.size() - HALF);
    // For 200000 bytes the search starts at 125000. A line end at 130000 gives a tail from 130001,
    // but one after 162500 is ignored and the tail starts at 125000.
    tail = tail == std::string::npos || tail > text.size() - HALF / 2 ? text.size() - HALF : tail + 1;
    return text.substr(0, head) + "\n[...]\n" + text.substr(tail);
}

Promise<> MiniGameErrors::reportError(std::string message, std::string title)
{
    auto& external = game.external();
    if (!external.network->isConnected() || !game.server->http) {
        log<MiniGameErrors>().warn("reportError: could not report error: connected:", external.network->isConnected(),
            "http:", bool(game.server->http));
        // The rejection matters to the callers: it makes listenError() store the log and
        // reportPending() keep it.
        return rejectedWith(Err::NETWORK_NOT_CONNECTED);
    }
    const auto& system = external.device->system();
    const auto screen = system.screen();
    const auto& me = game.member->me;
    // 0 means that no member is loaded yet, and an empty value that the member has no id.
    const Value memberId = !me ? Value(0) : me->memberId.empty() ? Value() : Value(me->memberId);
    return game.server->reportError(Value::record({
        { "memberId", memberId },
        { "title", title },
        { "error", shortened(message) },
        { "config", writeJson(external.config ? external.config->getVersions() : Value::record()) },
        { "build", game.build },
        { "device", external.device->subType() },
        { "os", system.name() },
        { "flash", system.version() + (System::isDebugged() ? " (debugger)" : "") },
        { "screen", textOf(screen.width) + "x" + textOf(screen.height) + "@" + textOf(screen.dpi) },
    }));
}

}
