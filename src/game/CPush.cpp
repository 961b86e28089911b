/*
 * Works out from constructions, matches, league and training how long it is until each event, and
 * hands that delay to send(). Each type is a slot of its own; league matches have three, so that
 * three can be scheduled at once. After init(), a signal keeps the construction up to date, while
 * the other events depend on callers passing in fresh data.
 */
#include "game/CPush.h"

#include "framework/MiniGameMember.h"
#include "game/C.h"
#include "game/CMain.h"
#include "game/CServer.h"
#include "game/building/CBuilding.h"
#include "game/league/CLeague.h"
#include "game/match/CMatch.h"
#include "game/team/Team.h"

#include <algorithm>

namespace game {

constexpr auto BUILDING = "building";
constexpr std::array MATCHES { "league_match", "league_match2", "league_match3" };
constexpr auto LEAGUE = "league";
constexpr auto TRAINING = "training";

// Constructions that end sooner are not announced.
constexpr double BUILDING_MIN = 15 * C::MINUTE;
// The end of a league is announced a day before, or else when its rewards are paid.
constexpr double LEAGUE_SOON = 4 * C::DAY, LEAGUE_PAYOUT = 10 * C::MINUTE;

CPush::CPush(MiniGame& root)
    : MiniGamePush(root)
{
    types = { BUILDING, MATCHES[0], MATCHES[1], MATCHES[2], LEAGUE, TRAINING };
    disabledKey = "disablePush";
}

CMain& CPush::cmain() const { return static_cast<CMain&>(game); }

bool CPush::enabled() const { return game.member->me && MiniGamePush::enabled(); }

void CPush::init()
{
    cmain().cbuilding->signalBuildingsUpdated.listen(life(), [this] { onBuildingUpdate(); });
}

// Schedules all notifications again: they were cancelled when the manager switched them off.
void CPush::onEnabled()
{
    MiniGamePush::onEnabled();
    onBuildingUpdate();
    league(*cmain().cleague->league);
    if (const auto& club = cmain().team)
        training(*club);
    // The manager did not ask for this request, so it runs in the background.
    cmain().cserver->inBackground([this] { cmain().cmatch->getNextMatch().silent(); });
}

std::string CPush::textsOf(const std::string& type) const
{
    // "league_match2" becomes "league_match"; a type that doesn't end in a digit from 1 to 9 stays
    // as it is. The type must not be empty, since back() needs a character.
    return type.back() >= '1' && type.back() <= '9' ? type.substr(0, type.size() - 1) : type;
}

void CPush::onBuildingUpdate()
{
    const auto works = CBuilding::sortBuildingsBy(cmain().cbuilding->getWIPBuildings(), "buildingTime");
    if (works.empty())
        return cancel(BUILDING);
    // With constructions that end in 5, 40 and 90 minutes, the one with 40 is announced. If all
    // end within a quarter of an hour, nothing is sent or cancelled here.
    const auto next = std::ranges::find_if(works,
        [](const auto& building) { return building->type && building->buildingRemainingTime() >= BUILDING_MIN; });
    if (next != works.end())
        building(**next);
}

void CPush::building(const Building& building)
{
    if (building.type && building.isUnderConstruction())
        send(BUILDING, Millis(building.buildingRemainingTime()),
            { { "building", building.type->name() }, { "level", building.level + 1 } })
            .silent();
}

static Millis timeUntilPush(const Match& match) { return Millis(match.relativeTime() - C::PUSH_DELAY()); }

void CPush::matches(const std::vector<Ref<Match>>& list)
{
    // Matches outside the league, or too close to be announced, take no slot. If two matches fit,
    // they get MATCHES[0] and MATCHES[1], and the loop below cancels MATCHES[2], which may still
    // hold a match of a former list.
    std::size_t next = 0;
    for (const auto& match : list)
        if (next < MATCHES.size() && match->type == Match::TYPE_LEAGUE && timeUntilPush(*match) > 0ms)
            sendMatch(MATCHES[next++], *match);
    for (; next < MATCHES.size(); ++next)
        cancel(MATCHES[next]);
}

void CPush::match(const Match& match)
{
    if (match.own() && match.type == Match::TYPE_LEAGUE)
        sendMatch(MATCHES[0], match);
}

void CPush::sendMatch(const std::string& type, const Match& match)
{
    const auto& opponent = match.dom->team == cmain().team ? match.ext : match.dom;
    send(type, timeUntilPush(match), { { "team", opponent->name() } }).silent();
}

void CPush::league(const League& league)
{
    const double left = league.remainingTime();
    // With three days left, the notification comes in two days; with five hours left, in five
    // hours and ten minutes. With four days or more, or after the end, nothing is sent.
    if (left > 0 && left < LEAGUE_SOON)
        send(LEAGUE, Millis(left > C::DAY ? left - C::DAY : left + LEAGUE_PAYOUT)).silent();
}

void CPush::training(const Team& club)
{
    if (const Millis left(club.trainingRemainingTime()); left > 0ms)
        send(TRAINING, left).silent();
}

}
