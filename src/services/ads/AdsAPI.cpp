/*
 * Decides whether an ad may show now and which provider brings it. init() chooses one rule of the
 * configuration, which sets the providers' rates and the minimum time between ads, so the
 * providers have to be added before. getAd() lets the current provider search; showAd() shows its
 * ad and moves on to the next provider. Both store their step before they call the provider and
 * clear it when its promise is settled.
 */
#include "services/ads/AdsAPI.h"

#include "core/Await.h"
#include "core/Err.h"
#include "core/MathUtils.h"
#include "core/TimeUtils.h"

namespace services {

constexpr double DAY = Millis(24h).count();
// Added to the minimum time between two ads after an ad has crashed the program.
constexpr double CRASH_PAUSE = Millis(5min).count();

void AdsAPI::construct()
{
    AdNetworksAPI::construct();
    // Puts the last show into the future: with a minimum time of 60,000 ms, showAd() refuses ads
    // for the first 6 minutes, unless testing is set.
    if (crashed())
        _lastShow = TimeUtils::now() + CRASH_PAUSE;
    if (!shared().data()["firstDate"]) {
        shared().data().set("firstDate", TimeUtils::now());
        shared().save();
    }
}

void AdsAPI::onDispose()
{
    // The providers go first, while this service still has its pointer to the hub; the base class
    // clears it.
    _services.dispose();
    AdNetworksAPI::onDispose();
}

void AdsAPI::addService(Ref<AdsService> service)
{
    service->setParentAPI(this);
    // A random start value varies which provider has its turn first. It uses the rate from before
    // init() applies a rule.
    service->count = service->rate * MathUtils::random();
    _services.add(std::move(service));
}

void AdsAPI::extendService(const Value& entry)
{
    if (const auto service = getService(entry["className"].toText()))
        service->extend(entry);
    else
        log<AdsAPI>().error("extendService: no service", entry);
}

// A missing entry counts as enabled.
static bool isEnabled(const Value& settings) { return settings["enabled"].isNothing() || bool(settings["enabled"]); }

void AdsAPI::init(const Value& json, const Player& player, const std::string& deviceType, double buildVersion)
{
    log<AdsAPI>().info("init:", json, player.serverId, player.memberId, player.isPayer, player.country,
        player.age.count(), deviceType, buildVersion);
    _isPayer = player.isPayer;
    if (json.isNothing())
        return;
    enabled = isEnabled(json);
    if (!enabled) {
        log<AdsAPI>().info("init: disabled");
        return;
    }
    const double now = TimeUtils::now();
    // The stored date only moves back, for an account older than this installation. If the date is
    // 2 days old and the account 10, it becomes now minus 10 days; a younger account changes
    // nothing.
    if (player.age.count() > now - shared().data()["firstDate"].number(now)) {
        shared().data().set("firstDate", now - player.age.count());
        shared().save();
    }
    applyRule(chooseRule(json, player, deviceType, buildVersion));
    for (const auto& service : _services)
        service->setUserId(player.serverId + "-" + player.memberId);
}

static bool contains(const Value& list, const std::string& text)
{
    return std::ranges::find(list.items(), Value(text)) != list.items().end();
}

// A missing list or limit excludes nothing, and both limits are inclusive: buildMin 3 with
// buildMax 5 admits builds 3 to 5. An excluded device is refused even if "devices" lists it too.
static bool fits(const Value& rule, const std::string& deviceType, double build)
{
    const auto &devices = rule["devices"], &excluded = rule["devicesExcluded"];
    const auto &least = rule["buildMin"], &most = rule["buildMax"];
    return (devices.isNothing() || contains(devices, deviceType)) && !contains(excluded, deviceType)
        && (!least || build >= least.toNumber()) && (!most || build <= most.toNumber());
}

// Returns the first rule for the manager's country, or else the last rule without countries.
Value AdsAPI::chooseRule(
    const Value& json, const Player& player, const std::string& deviceType, double buildVersion) const
{
    // A configuration without "rules" is itself the rule or the list of rules. A single rule is
    // returned without a check of device, build or country.
    const Value& rules = json["rules"].isNothing() ? json : json["rules"];
    if (!rules.isList())
        return rules;
    // With general rules A and B followed by rule C for one country, a manager from there gets C
    // and the others get B. If nothing fits, the result is nothing.
    Value general;
    for (const Value& rule : rules.items()) {
        if (!fits(rule, deviceType, buildVersion))
            log<AdsAPI>().info("init: rule skipped", rule);
        else if (rule["countries"].isNothing())
            general = rule;
        else if (!player.country.empty() && contains(rule["countries"], player.country))
            return rule;
    }
    return general;
}

void AdsAPI::applyRule(const Value& rule)
{
    if (rule.isNothing()) {
        log<AdsAPI>().info("init: no rule");
    } else {
        enabled = isEnabled(rule);
        if (!enabled)
            log<AdsAPI>().info("init: disabled");
        _frequency.clear();
        for (const Value& gap : rule["frequency"].items())
            _frequency.push_back({ gap["days"].toNumber(), gap["minTime"].toNumber() });
        // A missing list gives one default entry, but an empty list stays empty, which makes
        // getMinTime() infinite.
        if (rule["frequency"].isNothing())
            _frequency = { {} };
    }
    if (!rule["rates"].isNothing()) {
        applyRates(rule["rates"]);
        return;
    }
    // Without rates all providers share equally, for example 0.25 each among four, and serve
    // payers too.
    for (const auto& service : _services) {
        service->rate = 1.0 / double(_services.size());
        service->forPayer = true;
    }
}

void AdsAPI::applyRates(const Value& rates)
{
    for (const Value& entry : rates.items()) {
        // The share of a provider that wasn't added goes to its fallback: a rate of 0.3 raises a
        // fallback at 0.5 to 0.8. If the fallback is missing as well, extendService() logs the
        // entry.
        const auto fallback = getService(entry["fallback"].toText());
        if (fallback && !getService(entry["className"].toText()))
            fallback->rate += entry["rate"].toNumber();
        else
            extendService(entry);
    }
}

// Adds each provider's rate to its count and selects the provider with the highest count.
void AdsAPI::selectNextService()
{
    Ref<AdsService> next;
    for (const auto& service : _services) {
        if (!(service->rate > 0) || (_isPayer && !service->forPayer))
            continue;
        // Rates of 0.7 and 0.3 with counts from 0 give 0.7 against 0.3, then 0.707 against 0.6,
        // then 0.707 against 0.9: the first provider wins twice, then the second. On a tie the one
        // added earlier wins.
        service->count += service->rate;
        if (!next || service->count > next->count)
            next = service;
    }
    if (!next) {
        log<AdsAPI>().info("selectNextService: no service");
        return;
    }
    // The winner starts again near zero, while the others keep their counts and so come nearer to
    // their turn.
    next->count = next->rate / 100;
    _current = next;
}

// Selects only when there is no current provider, so getAd(), isPreloaded() and showAd() agree on
// the same one until showAd() moves on.
Ref<AdsService> AdsAPI::getCurrentService()
{
    if (!_current)
        selectNextService();
    return _current;
}

// Returns infinity, and so no ads, for an account younger than every entry.
double AdsAPI::getMinTime() const
{
    // Age in days. Of the entries already reached the smallest time counts, whatever their order:
    // with 10 minutes from day 0 and 5 from day 7, an account of 3 days waits 10 minutes and one
    // of 8 days waits 5.
    const double age = (TimeUtils::now() - shared().data()["firstDate"].number(0)) / DAY;
    double least = std::numeric_limits<double>::infinity();
    for (const auto& gap : _frequency)
        if (gap.days <= age)
            least = std::min(least, gap.minTime);
    return least;
}

bool AdsAPI::isPreloaded()
{
    const auto service = getCurrentService();
    return service && service->isPreloaded();
}

Promise<bool> AdsAPI::getAd(std::string placement)
{
    const auto service = enabled ? getCurrentService() : nullptr;
    if (!service)
        co_return false;
    if (service->isPreloaded())
        co_return true;
    // Stored only when a search really begins; an ad that is ready has returned above.
    securitySave("req", placement, service->name());
    try {
        // If getAd() throws at once, the stored step stays, and the next start reports it as a crash.
        const Promise<bool> found = service->getAd(placement);
        co_return co_await found.always(life(), [this] { securityClear(); });
    } catch (...) {
        log<AdsAPI>().error("getAd: failed", service->name(), Failure::caught());
    }
    co_return false;
}

// Refusals before the ad starts are thrown, while a failure of the provider during the show is
// logged and returned as false, like an ad that wasn't clicked.
Promise<bool> AdsAPI::showAd(std::string placement)
{
    if (!enabled)
        throw Failure(Err::CANCELLED);
    const double start = TimeUtils::now();
    if (!testing && start <= _lastShow + getMinTime()) {
        log<AdsAPI>().info("showAd: too early");
        throw Failure(Err::NOT_READY);
    }
    // Held here because the next selection replaces the current provider. That selection comes
    // before the check for a loaded ad, so a provider without one loses its turn instead of
    // blocking the others.
    const auto service = getCurrentService();
    if (!service)
        throw Failure(Err::NOT_FOUND);
    // Selects the provider of the next ad, which can load while this ad shows.
    selectNextService();
    if (!service->isPreloaded()) {
        log<AdsAPI>().info("showAd: not preloaded", service->name());
        throw Failure(Err::NOT_READY);
    }
    trackStep("show", placement);
    securitySave("show", placement, service->name());
    try {
        const bool isClicked = co_await service->showAd(placement).always(life(), [this] { securityClear(); });
        // The pause counts from the beginning of the ad, and a failed show leaves the former time
        // in place.
        _lastShow = start;
        trackStep(isClicked ? "show_clicked" : "show_hidden", placement);
        co_return isClicked;
    } catch (...) {
        log<AdsAPI>().error("showAd: failed", service->name(), Failure::caught());
    }
    trackStep("show_error", placement);
    co_return false;
}

}
