/*
 * Picks one advice at a time for the manager and shows it on the map. init() builds a list of
 * advices, each with a range of levels, a test and an action, and has changes of the buildings,
 * the money and the team lead to check(). After a short delay checkNow() loads the team and the
 * next match, goes through the list, and shows the first advice that fits or hides the current
 * one. _shown remembers which is on display, so that repeated checks leave it alone.
 */
#include "game/tutorial/CAdvisor.h"

#include "core/Lang.h"
#include "core/Log.h"
#include "core/TimeUtils.h"
#include "game/CMain.h"
#include "game/CUI.h"
#include "game/building/CBuilding.h"
#include "game/building/VBuildings.h"
#include "game/building/VBuildingsUI.h"
#include "game/guild/VChat.h"
#include "game/match/CMatch.h"
#include "game/match/Match.h"
#include "game/shell/VMain.h"
#include "game/team/CTeam.h"
#include "game/tutorial/CTutorial.h"

#include <algorithm>

namespace game {

constexpr Millis CHECK_DELAY = 100ms, LOOKS_AGAIN = 60s;
// The advisor is no longer explained once the manager has used it at this level of the stadium.
constexpr int KNOWS_ADVICES = 3;
// Limits of the team's moral: below 66 a low salary is pointed out, below 60 the finances are to
// be opened.
constexpr double UNHAPPY = 60, DISCONTENTED = 66;
constexpr double MATCH_SOON = C::HOUR;
// Upgrades are only advised while the club has at most this many buildings of the type.
constexpr std::size_t FEW = 3;
constexpr int HIGH_LEVEL = 2;

struct CAdvisor::Advice {
    std::string id; // key of the text; also the tutorial step after which the advice isn't needed
    // Levels of the stadium at which the advice is given; 0 means no limit.
    int levelMin;
    int levelMax;
    // Returns whether the advice is useful now. Advices that the club can pay for are tried first, with `payable` set.
    Fn<bool(bool payable)> isUseful;
    Fn<void()> show;
    bool once = false; // isn't given again after the manager has followed it
    bool complete = false; // was given once
};

CAdvisor::CAdvisor(CMain& root)
    : CController(root)
{
}
// Defined here because destroying the list needs the complete type Advice, which only this file
// defines.
CAdvisor::~CAdvisor() = default;

void CAdvisor::init()
{
    log<CAdvisor>().info("init");
    // _shown and the callback given to the map point to elements of this list, so it must not grow
    // or be rebuilt afterwards.
    _advices = createAdvices();
    cmain.cbuilding->signalBuildingsUpdated.listen(life(), [this] { check(); });
    // The team's signals can only be listened to once the team is loaded.
    cmain.cteam->getMyTeam().then(life(), [this](const Ref<Team>& team) {
        for (auto* signal : { &team->signalMoneyChanged, &team->signalUpdated })
            signal->listen(life(), [this] { check(); });
    });
}

// The order is the priority: of several useful advices the earliest wins. Tests that ignore
// `payable` already pass in the first round, so they can come before a building that the club
// can't afford yet.
std::vector<CAdvisor::Advice> CAdvisor::createAdvices()
{
    // These name the controllers themselves, not locals, so callbacks that capture them by
    // reference stay valid after this function has returned.
    const CBuilding& buildings = *cmain.cbuilding;
    CTutorial& tutorial = *cmain.ctutorial;
    // The inner callbacks copy their values, since they run long after this call. `typeName` is
    // copied as a pointer, so it has to be a literal.
    const auto build = [&](const char* id, const char* typeName, int number, void (CTutorial::*show)()) {
        return Advice { id, 0, 0, [=, this](bool payable) { return canBuild(typeName, number, payable); },
            [=, this] { showPlotFor(show); } };
    };
    const auto upgrade = [&](const char* id, const char* typeName, void (CTutorial::*show)()) {
        return Advice { id, 0, 0,
            [=, this](bool payable) { return areFewAndLow(typeName) && canUpgrade(typeName, payable); },
            [&tutorial, show] { (tutorial.*show)(); } };
    };
    return {
        { "accelerateBuilding", 2, 5,
            [this, &buildings](bool payable) {
                // In the first round a building that can be finished for free is required. In the
                // second it is enough that all builders are busy, so paying to finish comes up
                // only if nothing affordable was found.
                const auto isFree = [](const auto& building) { return building->acceleratePrice() == 0; };
                return !hasFreeBuilder() && (!payable || std::ranges::any_of(buildings.getWIPBuildings(), isFree));
            },
            [&tutorial] { tutorial.accelerateCurrentBuilding(); } },
        { "upgradeBank", 0, 0,
            [this, &buildings](bool payable) {
                // at() throws for a name it doesn't know, so the building types have to be loaded
                // before the first check.
                const BuildingType& bank = *buildings.buildingTypes.at("bank");
                // Needs money of at least moneyMax(). Without a bank canBuild() decides, otherwise
                // canUpgrade() does; once the number of banks reaches the length of `max`, neither
                // is asked.
                return canPay(cmain.team->moneyMax()) && bank.number < int(bank.max.size())
                    && (bank.number ? canUpgrade("bank", payable) : canBuild("bank", 1, payable));
            },
            [this, &tutorial, &buildings] {
                // Asked again here, because a bank may have been built since the advice appeared.
                if (buildings.getBuildingsPerType("bank").empty())
                    showPlotFor(&CTutorial::buildBank);
                else
                    tutorial.upgradeBank();
            } },
        { "upgradeStadium", 0, 4, [this](bool payable) { return !canUnlockSlot() && canUpgrade("stadium", payable); },
            [&tutorial] { tutorial.upgradeStadium(); } },
        { "unlockSlot", 2, 3,
            [this, &buildings](bool payable) {
                // A new slot is worth its price only if none is empty, there is something to build
                // on it and a builder is free.
                return !buildings.getFirstEmptySlot() && canUnlockSlot() && hasFreeBuilder()
                    && (!payable || canPay(buildings.positionPriceMoney));
            },
            [&tutorial] { tutorial.unlockSlot(); } },
        build("buildAuctions", "auctions", 1, &CTutorial::buildAuctions),
        { "openAuctions", 0, 5, [this] { return canOpen("auctions") && !hasFreeBuilder(); },
            [&tutorial] { tutorial.openAuctions(); } },
        { "openStrategy", 0, 5,
            [this, &buildings] {
                const auto underWay = buildings.getWIPBuildings();
                // Fills the wait while all builders are busy and the first building can't be
                // finished for free. The test for an empty list has to stand before front().
                return canOpen("strategy") && !isDone("strategy") && !hasFreeBuilder() && !underWay.empty()
                    && underWay.front()->acceleratePrice() > 0 && !cmain.cmatch->isPlaying(cmain.team);
            },
            [&tutorial] { tutorial.openStrategy(); } },
        { "openTraining", 0, 5,
            [this] {
                return canOpen("training") && !isDone("training") && isDone("strategy") && cmain.team->isRested();
            },
            [&tutorial] { tutorial.openTraining(); } },
        build("buildSnack", "snack", 1, &CTutorial::buildSnack),
        build("buildShop", "shop", 1, &CTutorial::buildShop),
        build("buildTicket", "ticket", 1, &CTutorial::buildTicket),
        build("buildSnack2", "snack", 2, &CTutorial::buildSnack),
        build("buildShop2", "shop", 2, &CTutorial::buildShop),
        build("buildBank", "bank", 1, &CTutorial::buildBank),
        build("buildFinance", "finance", 1, &CTutorial::buildFinance),
        { "openFinance", 0, 0,
            [this] { return canChangeSalaries() && !isDone("finance") && cmain.team->moral() < UNHAPPY; },
            [&tutorial] { tutorial.openFinance(); } },
        { "salariesLow", 0, 0,
            [this, &buildings] {
                return canChangeSalaries() && cmain.team->moral() < DISCONTENTED
                    && cmain.team->salary() < buildings.getFinanceBonus();
            },
            [this] { cmain.cui->showFinances(); }, true },
        { "salariesHigh", 0, 0,
            [this, &buildings] {
                // With money of 100 and a bonus of 50, a salary of 160 is too high, while 150
                // still passes.
                return canChangeSalaries() && cmain.team->salary() > cmain.team->money() + buildings.getFinanceBonus();
            },
            [this] { cmain.cui->showFinances(); }, true },
        { "assignTrainingPoints", 0, 9,
            [this] { return canOpen("training") && cmain.team->hasTrainingPoints() && isDone("openTraining"); },
            [&tutorial] { tutorial.assignTrainingPoints(); }, true },
        { "playMatch", 0, 4,
            [&buildings] {
                const auto stadiums = buildings.getBuildingsPerType("stadium");
                return !stadiums.empty() && stadiums.front()->acceleratePrice() > 0;
            },
            [&tutorial] { tutorial.playMatch(); } },
        upgrade("upgradeSnack", "snack", &CTutorial::upgradeSnack),
        upgrade("upgradeShop", "shop", &CTutorial::upgradeShop),
        { "training2", 0, 6, [this] { return canOpen("training") && isDone("training") && canTrain(); },
            [this] { cmain.cui->showTraining(); } },
    };
}

bool CAdvisor::isDone(const std::string& step) const { return cmain.ctutorial->isComplete(step); }
bool CAdvisor::canPay(double price) const { return cmain.team->money() >= price; }
bool CAdvisor::hasFreeBuilder() const { return cmain.team->busyBuilders() < cmain.team->builders(); }
// True while a building type is left to put on a slot. It says nothing about price or builders, so
// unlockSlot tests those itself.
bool CAdvisor::canUnlockSlot() const { return !cmain.cbuilding->getAvailableBuildingTypes(1).empty(); }

// `number` tells which building of the type this would be: with one shop, 1 is refused, and 2
// passes if the stadium's level allows two.
bool CAdvisor::canBuild(const std::string& typeName, int number, bool payable) const
{
    const auto& buildings = *cmain.cbuilding;
    const Ref<BuildingType>& type = buildings.buildingTypes.at(typeName);
    if (type->number >= number || type->maxInstances(buildings.stadiumLevel()) < number || !hasFreeBuilder())
        return false;
    // The tutorial may demand that another building comes first.
    const auto types = cmain.ctutorial->filterAvailableBuildingTypes(buildings.getAvailableBuildingTypes(1));
    // Without an empty slot a new one has to be paid for too, as showPlotFor() then leads there
    // first: a building for 500 and a slot for 200 need 700.
    const double slot = buildings.getFirstEmptySlot() ? 0 : buildings.positionPriceMoney;
    return std::ranges::count(types, type) && (!payable || canPay(type->cost(1) + slot));
}

bool CAdvisor::canUpgrade(const std::string& typeName, bool payable) const
{
    const auto buildings = CBuilding::sortBuildingsBy(cmain.cbuilding->getBuildingsPerType(typeName), "level");
    if (buildings.empty() || !hasFreeBuilder())
        return false;
    // Only the lowest building counts: while it is under construction nothing is advised, even if
    // another one could be upgraded.
    const Building& lowest = *buildings.front();
    return lowest.isUpgradable() && !lowest.isUnderConstruction() && (!payable || canPay(lowest.upgradeCost()));
}

bool CAdvisor::areFewAndLow(const std::string& typeName) const
{
    // No buildings at all also pass, since all_of() is true for an empty list; canUpgrade() then
    // refuses them.
    const auto buildings = cmain.cbuilding->getBuildingsPerType(typeName);
    return buildings.size() <= FEW
        && std::ranges::all_of(buildings, [](const auto& building) { return building->level < HIGH_LEVEL; });
}

bool CAdvisor::canOpen(const std::string& typeName) const
{
    const auto buildings = cmain.cbuilding->getBuildingsPerType(typeName);
    // Looks at the first building of the type only; at level 0 it doesn't count as one that can be
    // opened.
    return !buildings.empty() && buildings.front()->level > 0 && cmain.cui->openFn(*buildings.front());
}

bool CAdvisor::canChangeSalaries() const
{
    // While changeSalaryTime lies ahead, no advice about salaries is given, even if the finances
    // can be opened.
    return canOpen("finance") && cmain.team->changeSalaryTime < TimeUtils::now();
}

bool CAdvisor::canTrain() const
{
    // Without a next match nothing stands in the way. A match exactly an hour away still prevents
    // the advice; it has to be later than that.
    return cmain.team->trainingRemainingTime() == 0 && cmain.team->isRested()
        && (!_nextMatch || _nextMatch->relativeTime() > MATCH_SOON);
}

bool CAdvisor::isMapIdle() const
{
    const auto& lessons = *cmain.ctutorial;
    return lessons.isMapInFront() && !lessons.isDisplayed() && !cmain.cui->main->map.ui().chat().open();
}

// When the manager is led to unlock a slot instead, the advice to build isn't marked as complete,
// so a later check can give it again.
void CAdvisor::showPlotFor(void (CTutorial::*build)())
{
    if (cmain.cbuilding->getFirstEmptySlot())
        (cmain.ctutorial.get()->*build)();
    else
        cmain.ctutorial->unlockSlot();
}

void CAdvisor::check()
{
    // Runs the check after the signal has been handled, not in the middle of the change that sent
    // it.
    _check = delayedCall(life(), CHECK_DELAY, [this] { checkNow().silent(); });
}

Promise<> CAdvisor::checkNow()
{
    if (cmain.cui->main && cmain.cui->main->views.visible())
        co_return; // advice only shows on the map, and the return to it checks again
    // Loading the club may bring the bill of a payday, which must not cover a lesson, a question or the chat.
    if (!cmain.team || isMapIdle())
        co_await cmain.cteam->getMyTeam();
    else
        _later = delayedCall(life(), LOOKS_AGAIN, [this] { check(); });
    // Starts as a finished promise without a match, so there is something to wait for in any case.
    // The callback writes to this local variable, so it has to run before the wait below.
    auto next = resolvedWith(Ref<Match>());
    inBackground([&] { next = cmain.cmatch->getNextMatch(); });
    _nextMatch = co_await next;
    // Tested again, because the main view may have changed during the waits above.
    if (!cmain.cui->main)
        co_return;
    // Finishing a building becomes free shortly before its end, and no signal tells when, so this is checked again
    // later.
    if (!hasFreeBuilder())
        _later = delayedCall(life(), LOOKS_AGAIN, [this] { check(); });
    const int level = cmain.cbuilding->stadiumLevel();
    // Both limits are included: 2 and 5 fit levels 2 to 5. `complete` is forgotten with this
    // object, while isDone() asks the tutorial for its progress.
    const auto isFor = [&](const Advice& advice) {
        return level >= advice.levelMin && (!advice.levelMax || level <= advice.levelMax) && !advice.complete
            && !isDone(advice.id);
    };
    // Two rounds over the whole list, so an affordable advice far down beats a dear one at the
    // top: if the stadium's upgrade costs too much, playMatch can win. The second round then shows
    // what to save for.
    for (const bool payable : { true, false })
        for (auto& advice : _advices)
            if (isFor(advice) && advice.isUseful(payable))
                co_return showAdvice(advice);
    hideAdvice();
}

void CAdvisor::showAdvice(Advice& advice)
{
    // Stores the new advice and compares it with the old one. If a check finds the same advice
    // again, it stays on display untouched.
    if (std::exchange(_shown, &advice) == &advice)
        return;
    log<CAdvisor>().info("showAdvice:", advice.id);
    const auto showMe = [this, &advice] {
        log<CAdvisor>().info("showMe:", advice.id);
        if (cmain.cbuilding->stadiumLevel() >= KNOWS_ADVICES)
            cmain.ctutorial->learn("advice");
        // Hidden before the action runs, so that a check caused by the action starts without a
        // shown advice.
        hideAdvice();
        // Advices without `once` stay incomplete and return as long as they are useful.
        advice.complete = advice.once;
        advice.show();
    };
    cmain.cui->main->map.showAdvice(cmain.lang.t("tutorial." + advice.id), showMe).then(life(), [this] {
        cmain.ctutorial->advice();
    });
}

void CAdvisor::hideAdvice()
{
    // Without this, showAdvice() would take the same advice for one still on display and leave the
    // map without it.
    _shown = nullptr;
    cmain.cui->main->map.hideAdvice();
}

}
