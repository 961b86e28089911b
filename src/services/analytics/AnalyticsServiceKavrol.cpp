/*
 * Finds the install source by sending the device's id and system to the maker's web site and
 * reading the title of the page that comes back. trackInstall() starts this and only logs the
 * outcome, while getKavrolSource() returns the source to its caller. A source that was found is
 * kept in LocalData and answers later calls without a request.
 */
#include "services/analytics/AnalyticsServiceKavrol.h"

#include "core/Await.h"
#include "core/Err.h"
#include "core/StringUtils.h"
#include "core/transport/Http.h"
#include "runtime/Form.h"
#include "services/ExternalAPI.h"
#include "services/analytics/AnalyticsAPI.h"
#include "services/device/DeviceAPI.h"

namespace services {

AnalyticsServiceKavrol::AnalyticsServiceKavrol(std::string appId, std::string makerUrl)
    : AnalyticsService("Kavrol")
    , _appId(std::move(appId))
    , _makerUrl(std::move(makerUrl))
    , _shared(make<LocalData>("AnalyticsServiceKavrol"))
{
}

void AnalyticsServiceKavrol::trackInstall()
{
    // An empty address turns the request at installation off.
    if (_makerUrl.empty())
        return;
    getKavrolSource().then(
        [](const std::string& source) { log<AnalyticsServiceKavrol>().info("trackInstall: tracked", source); },
        [](const Failure& failure) { log<AnalyticsServiceKavrol>().error("trackInstall: failed", failure); });
}

static std::string titleOf(std::string_view page)
{
    constexpr std::string_view START = "<title>", END = "</title>";
    const auto start = page.find(START), end = page.find(END);
    // Both tags must be there in this order, in lower case and without attributes; otherwise the
    // page counts as a failed request.
    if (start == page.npos || end == page.npos || end < start)
        throw Failure(Err::REQUEST_FAILED);
    // In "<title> abc </title>", `start` is 0 and `end` is 12, so 12 - 0 - 7 = 5 characters are
    // taken from position 7 and trimmed to "abc".
    return std::string(StringUtils::trim(page.substr(start + START.size(), end - start - START.size())));
}

// The web site answers with a page whose title is the install source.
Promise<std::string> AnalyticsServiceKavrol::getKavrolSource()
{
    // An empty stored source counts as unknown, so a page with an empty title leads to another
    // request next time.
    if (const auto known = _shared->data()["source"].text(); !known.empty())
        co_return std::string(known);
    const std::string id = co_await parentAPI()->external()->device->getDeviceId();
    const auto& system = parentAPI()->external()->device->system();
    const auto url = StringUtils::addParametersToUrl(_makerUrl + "/en/mobile/tracked.php",
        { { "app", _appId }, { "id", id.empty() ? "null" : id }, { "os", system.name() + " " + system.version() } },
        encodeUri);
    std::string source;
    try {
        const Value page = co_await Http::request("GET", url);
        source = titleOf(page.text());
    } catch (const Failure& failure) {
        log<AnalyticsServiceKavrol>().error("getKavrolSource: failed", failure);
        // A failed request and a page without a title reach the caller as the same error; the log
        // keeps the cause. Nothing is stored, so the next call asks again.
        throw Failure(Err::REQUEST_FAILED);
    }
    _shared->data().set("source", source);
    _shared->save();
    co_return source;
}

}
