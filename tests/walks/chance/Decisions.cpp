/*
 * Turns a short command into a call on the game's own objects, and writes such commands at random.
 * A decision is a name and two numbers; the name finds a function in a table, and that function
 * fits the numbers to the game's lists as they are at that moment. So the same command can concern
 * another player or building once the club has changed. If there is nothing to pick, NoChoice ends
 * the decision and make() drops it, while an unknown name goes through to the caller as an error.
 * Screens are looked up in the same way, but take no numbers.
 */
#include "Decisions.h"

#include "Screens.h"
#include "edition/USCServer.h"
#include "framework/MiniGameAuthentificator.h"
#include "framework/MiniGamePush.h"
#include "game/CServer.h"
#include "game/CUI.h"
#include "game/achievement/CAchievement.h"
#include "game/building/CBuilding.h"
#include "game/challenge/CChallenge.h"
#include "game/facebook/CFacebook.h"
#include "game/guild/CChat.h"
#include "game/guild/CGuild.h"
#include "game/guild/ChatMessage.h"
#include "game/inbox/CMessage.h"
#include "game/market/CAuction.h"
#include "game/market/CGears.h"
#include "game/match/CMatch.h"
#include "game/strategy/CStrategy.h"
#include "game/team/CTeam.h"
#include "game/tournament/CTournament.h"
#include "game/war/CWar.h"
#include "game/worldcup/CWorldCup.h"
#include "game/worldcup/CWorldCupAuctions.h"

#include <algorithm>
#include <iterator>

using namespace game;

namespace {

// Thrown if there is nothing to decide.
struct NoChoice { };

// The game and the two numbers of one command, with the lookups that several decisions share. It
// exists only during the call in make(), so a step that runs after a reply must capture what it
// needs by itself instead of keeping a reference to the Choice.
struct Choice {
    CMain& game;
    std::size_t first;
    std::size_t second;

    // Fits a number to a list by its remainder: 7 in a list of 3 items gives the one at position
    // 1. Returns a copy, so the list may be a temporary one.
    template <class T> static T from(const std::vector<T>& list, std::size_t at)
    {
        // Must come first, since a remainder by a size of zero is undefined.
        if (list.empty())
            throw NoChoice();
        return list[at % list.size()];
    }
    // Ends the decision unless the condition holds. For conditions that from() doesn't cover, such
    // as a missing guild or a squad that is too small.
    static void when(bool possible)
    {
        if (!possible)
            throw NoChoice();
    }

    Ref<Guild> guild() const
    {
        // Without this check, member() would read the teams of a guild that isn't there.
        when(bool(game.team->guild));
        return game.team->guild;
    }
    Ref<GuildTeam> member() const { return from(guild()->teams, second); }
    framework::MiniGameAuthentificator& accounts() const { return *game.server->authentificator; }

    Ref<Player> player() const { return from(game.team->players, first); }
    Ref<Player> otherPlayer() const { return from(game.team->players, second); }
    // Can hold the same player twice: with 24 players, the numbers 3 and 27 both lead to position
    // 3.
    CTeam::Players both() const { return { player(), otherPlayer() }; }
    Ref<Building> building() const { return from(game.cbuilding->buildings, first); }
    Ref<Building> otherBuilding() const { return from(game.cbuilding->buildings, second); }
    // Counts only among the buildings that getWIPBuildings() returns, so the number means another
    // building here than in building().
    Ref<Building> busyBuilding() const { return from(game.cbuilding->getWIPBuildings(), first); }
    Ref<StrategyGroup> plan() const { return from(game.cstrategy->groups, first); }
    // The first number chooses the plan, the second a play within it. A plan without plays ends
    // the decision, just as a missing plan does.
    Ref<Strategy> play() const { return from(plan()->strategies, second); }
    // Returns a player of the national team.
    Ref<Player> international() const
    {
        // The players can only be read through the team, which may be null.
        when(bool(game.cworldcup->team));
        return from(game.cworldcup->team->players, first);
    }
};

// An entry of the table of decisions. As make is a plain function pointer, it takes free functions
// and lambdas without captures, and all state has to come in through the Choice.
struct Decision {
    std::string_view name;
    Promise<> (*make)(const Choice& choice);
};

// Builds on the first empty slot, so only the second number matters. It picks among the types
// available at that very position, and nothing happens if there are none.
Promise<> build(const Choice& choice)
{
    auto& grounds = *choice.game.cbuilding;
    const auto slot = grounds.getFirstEmptySlot();
    Choice::when(bool(slot));
    return grounds.addBuilding(slot, Choice::from(grounds.getAvailableBuildingTypes(slot->position), choice.second));
}

Promise<> demolish(const Choice& choice)
{
    const auto building = choice.building();
    // A stadium or an empty place isn't swapped for the next building. The decision just does
    // nothing.
    Choice::when(!building->isStadium() && !building->isEmpty());
    return choice.game.cbuilding->deleteBuilding(building);
}

// Renames a clone, so that the play in the game's own list doesn't take the new name from here,
// whatever becomes of the call.
Promise<> savePlay(const Choice& choice)
{
    const auto edited = choice.play()->clone();
    edited->name = "Play " + std::to_string(choice.second);
    return choice.game.cstrategy->saveStrategy(edited);
}

Promise<> savePlan(const Choice& choice)
{
    const auto plan = choice.plan();
    // Unlike savePlay(), this changes the plan that the game itself holds. The old name is kept
    // for the case that saving fails.
    const auto former = std::exchange(plan->name, "Plan " + std::to_string(choice.second));
    // The page of a plan would keep the refused name, and try to save it again later.
    return Promise<>(choice.game.cstrategy->saveGroup(plan)).otherwise([plan, former](const Failure& failure) {
        plan->name = former;
        // Throws the failure on, so that restoring the name doesn't pass for a successful save.
        throw failure;
    });
}

Promise<> rename(const Choice& choice)
{
    // Copies the team by way of its JSON, so the edited team has only what toJSON() writes, and
    // the played team keeps its name here.
    const auto edited = core::JSONUtils::fromJSON(make<Team>(), choice.game.team->toJSON());
    edited->setName("Club " + std::to_string(choice.first));
    return choice.game.cteam->saveTeam(edited);
}

Promise<> bidForPlayer(const Choice& choice)
{
    auto& market = *choice.game.cauction;
    // With no auctions at hand, the decision is spent on loading them, so that a later one can
    // bid.
    if (market.auctions.empty())
        return market.loadAuctions();
    const auto auction = Choice::from(market.auctions, choice.first);
    // Bids 1 to 50 more than the current value, which first loses its fraction. A value of 200 and
    // a second number of 120 give 200 + 1 + 20 = 221.
    return market.bid(auction, int(auction->value) + 1 + int(choice.second % 50));
}

// Works like bidForPlayer(), except that the value keeps its fraction.
Promise<> bidForGear(const Choice& choice)
{
    auto& market = *choice.game.cgears;
    if (market.gears.empty())
        return market.loadGears();
    const auto gear = Choice::from(market.gears, choice.first);
    return market.bid(gear, gear->value + 1 + double(choice.second % 50));
}

Promise<> bidForNation(const Choice& choice)
{
    // The auctions of the world cup have a list of their own, apart from the one that
    // bidForPlayer() uses.
    auto& market = *choice.game.cworldcup->cauctions;
    if (market.auctions.empty())
        return market.loadAuctions();
    const auto auction = Choice::from(market.auctions, choice.first);
    return market.bid(auction, int(auction->value) + 1 + int(choice.second % 50));
}

// Loads the opponents if none are known, and otherwise plays against the team of the chosen one.
Promise<> challenge(const Choice& choice)
{
    auto& opponents = *choice.game.cchallenge;
    if (opponents.challenges().empty())
        return opponents.getChallenges();
    return opponents.startChallenge(Choice::from(opponents.challenges(), choice.first)->team);
}

// Doesn't load anything, unlike challenge(): without known opponents it does nothing.
Promise<> replaceRival(const Choice& choice)
{
    auto& opponents = *choice.game.cchallenge;
    return opponents.replaceChallenge(Choice::from(opponents.challenges(), choice.first));
}

// Uses neither number. It asks for the achievements and takes the first that waits for its reward.
Promise<> reward(const Choice& choice)
{
    auto& goals = *choice.game.cachievements;
    return goals.getAchievements().then(choice.game.life(), [&goals](const auto& all) -> Promise<> {
        const auto reached = std::ranges::find_if(all, [](const auto& each) { return each->waitingReward(); });
        // Having nothing to collect counts as success. NoChoice would be wrong here, as make() may
        // have returned by now and couldn't catch it.
        if (reached == all.end())
            return core::resolvedWith();
        return goals.completeAchievement(*reached);
    });
}

Promise<> joinGuild(const Choice& choice)
{
    // The reverse of guild(): only a manager without a guild can join one.
    Choice::when(!choice.game.team->guild);
    return choice.game.cguild->loadRecommended().then(choice.game.life(),
        [&guilds = *choice.game.cguild, at = choice.first](const CGuild::Guilds& list) -> Promise<> {
            // Repeats by hand what from() does, with a resolved promise in place of NoChoice,
            // because the list may come after make() has returned. For the same reason the number
            // is captured by value.
            if (list.empty())
                return core::resolvedWith();
            return guilds.joinGuild(list[at % list.size()]);
        });
}

Promise<> editGuild(const Choice& choice)
{
    const auto edited = choice.guild()->clone();
    edited->description = "Welcome " + std::to_string(choice.first);
    // An odd second number makes the guild public, an even one closes it.
    edited->isPublic = choice.second % 2;
    return choice.game.cguild->saveGuild(edited);
}

Promise<> attack(const Choice& choice)
{
    auto& war = *choice.game.cwar;
    // Opponents are only attacked in a running war. In other states the decision asks for the war
    // again, which can bring the game up to date.
    if (war.war->state != War::STATE_RUNNING)
        return war.getMyWar();
    return war.playWarMatch(Choice::from(war.war->opponentTeams, choice.first)->team);
}

Promise<> substitute(const Choice& choice)
{
    auto& war = *choice.game.cwar;
    // The first number picks from the teams in the war, the second from the whole guild. A manager
    // without a guild ends the decision through member().
    return war.swapTeams(Choice::from(war.war->teams, choice.first), choice.member()->team());
}

// Shares the result of a match with friends or with the guild.
Promise<> share(const Choice& choice)
{
    const auto match = Choice::from(choice.game.cmatch->matches, choice.first);
    Choice::when(match->finished());
    // The second number only chooses the way: friends if it is odd, the guild's chat if it is
    // even.
    if (choice.second % 2)
        return choice.game.cfacebook->shareMatch(match);
    return choice.game.cchat->sendMatch(match);
}

// Calls a play in a live match.
Promise<> callPlay(const Choice& choice)
{
    CMatch::Matches live;
    // Sorts out the running matches before choosing, so that a single live match among many is hit
    // by every number. The second number then serves twice, for the match and for the play.
    std::ranges::copy_if(choice.game.cmatch->matches, std::back_inserter(live), &Match::running);
    const auto match = Choice::from(live, choice.second);
    // The cast isn't checked at run time, so the game's server has to be a USCServer whenever this
    // decision is made.
    return static_cast<edition::USCServer&>(*choice.game.cserver)
        .selectStrategy(match->matchId, choice.play()->strategyId, -1);
}

// Both choose() and entry() work from this table, so a new entry is drawn and found without
// further changes. It is drawn by position, so adding, removing or moving an entry changes which
// decisions a given seed leads to. Entries bring the numbers into range themselves: salaries go
// from 0 to 100, the match bonus from 0 to 1 in steps of 0.1.
const Decision DECISIONS[] {
    { "swap", [](auto& c) -> Promise<> { return c.game.cteam->swapPlayers(c.player(), c.otherPlayer()); } },
    { "heal", [](auto& c) -> Promise<> { return c.game.cteam->healPlayer(c.player(), 1); } },
    { "heal-both", [](auto& c) -> Promise<> { return c.game.cteam->healPlayers(c.both()); } },
    { "post", [](auto& c) -> Promise<> { return c.game.cteam->changePlayerPost(c.player(), c.otherPlayer()->post); } },
    { "train", [](auto& c) -> Promise<> { return c.game.cteam->startTraining(unsigned(c.second % 3), c.both()); } },
    { "train-now", [](auto& c) -> Promise<> { return c.game.cteam->premiumTraining(1); } },
    { "point",
        [](auto& c) -> Promise<> {
            return c.game.cteam->allocateTrainingPoint(Choice::from(c.player()->attackCaracs(), c.second));
        } },
    { "points", [](auto& c) -> Promise<> { return c.game.cteam->allocateTrainingPoints(c.both()); } },
    { "salaries", [](auto& c) -> Promise<> { return c.game.cteam->setSalaries(double(c.first % 101)); } },
    { "bonus", [](auto& c) -> Promise<> { return c.game.cteam->setMatchBonus(double(c.first % 11) / 10); } },
    { "release",
        [](auto& c) -> Promise<> {
            // Keeps the squad from shrinking away over a long walk: with 25 players one may go,
            // with 24 none.
            Choice::when(c.game.team->players.size() > 24);
            return c.game.cteam->deletePlayer(c.player());
        } },
    { "rename", rename },
    { "edit-player", [](auto& c) -> Promise<> { return c.game.cteam->savePlayer(c.player()); } },
    { "buy-players", [](auto& c) -> Promise<> { return c.game.cteam->buyPremiumPack(); } },
    { "buy-coins", [](auto& c) -> Promise<> { return c.game.cteam->buyMoney(int(1000 + 10 * c.first), false); } },
    { "buy-heals", [](auto& c) -> Promise<> { return c.game.cteam->buyHeals(10); } },
    { "buy-points", [](auto& c) -> Promise<> { return c.game.cteam->buyRecruiterPoints(25); } },
    { "buy-builder", [](auto& c) -> Promise<> { return c.game.cteam->buyBuilder(); } },
    { "build", build },
    { "upgrade", [](auto& c) -> Promise<> { return c.game.cbuilding->upgradeBuilding(c.building()); } },
    { "cancel", [](auto& c) -> Promise<> { return c.game.cbuilding->cancelBuilding(c.busyBuilding()); } },
    { "finish", [](auto& c) -> Promise<> { return c.game.cbuilding->accelerateBuilding(c.busyBuilding(), false); } },
    { "collect", [](auto& c) -> Promise<> { return c.game.cbuilding->delayedPickupBuilding(c.building()); } },
    { "collect-all",
        [](auto& c) -> Promise<> { return c.game.cbuilding->pickupBuildings(c.game.cbuilding->buildings); } },
    { "move", [](auto& c) -> Promise<> { return c.game.cbuilding->swapBuildings(c.building(), c.otherBuilding()); } },
    { "demolish", demolish },
    { "unlock",
        [](auto& c) -> Promise<> { return c.game.cbuilding->unlockPosition(int(c.first % 35), c.second % 2); } },
    { "plays", [](auto& c) -> Promise<> { return c.game.cstrategy->getStrategies(); } },
    { "use-play", [](auto& c) -> Promise<> { return c.game.cstrategy->enableStrategy(c.play(), !c.play()->enabled); } },
    { "save-play", savePlay },
    { "try-play", [](auto& c) -> Promise<> { return c.game.cstrategy->test(c.play()); } },
    { "drop-play", [](auto& c) -> Promise<> { return c.game.cstrategy->deleteStrategy(c.play()); } },
    { "use-plan",
        [](auto& c) -> Promise<> { return c.game.cstrategy->enableStrategyGroup(c.plan(), !c.plan()->enabled); } },
    { "save-plan", savePlan },
    { "new-plan",
        [](auto& c) -> Promise<> {
            // Adds a plan only while there are one to four, so this decision never makes more than
            // five.
            Choice::when(!c.game.cstrategy->groups.empty() && c.game.cstrategy->groups.size() < 5);
            return c.game.cstrategy->registerStrategyGroup(c.game.cstrategy->createStrategyGroup());
        } },
    { "drop-plan",
        [](auto& c) -> Promise<> {
            // The last plan stays, since other decisions need one to choose from.
            Choice::when(c.game.cstrategy->groups.size() > 1);
            return c.game.cstrategy->deleteGroup(c.plan());
        } },
    { "bid", bidForPlayer },
    { "sell", [](auto& c) -> Promise<> { return c.game.cauction->createAuction(c.player(), 1); } },
    { "bid-gear", bidForGear },
    { "buy-gear",
        [](auto& c) -> Promise<> { return c.game.cgears->buyGear(Choice::from(c.game.cgears->shop, c.first)); } },
    { "next-gears", [](auto& c) -> Promise<> { return c.game.cgears->refresh(); } },
    { "match", [](auto& c) -> Promise<> { return c.game.cmatch->playMatch(); } },
    { "call-play", callPlay },
    { "challenge", challenge },
    { "replace-rival", replaceRival },
    { "reward", reward },
    { "found-guild",
        [](auto& c) -> Promise<> { return c.game.cguild->createGuild("Guild " + std::to_string(c.first)); } },
    { "join-guild", joinGuild },
    { "leave-guild",
        [](auto& c) -> Promise<> {
            // Called only for its check, which ends the decision if there is no guild to leave.
            c.guild();
            return c.game.cguild->leaveGuild();
        } },
    { "edit-guild", editGuild },
    { "title", [](auto& c) -> Promise<> { return c.game.cguild->saveGuildRights(c.member(), int(c.first % 5) - 1); } },
    { "chat", [](auto& c) -> Promise<> { return c.game.cchat->sendMessage("Hi " + std::to_string(c.first)); } },
    { "ask-heals", [](auto& c) -> Promise<> { return c.game.cchat->askHeals(); } },
    { "letter", [](auto& c) -> Promise<> { return c.game.cmessage->sendMessage("Hello " + std::to_string(c.first)); } },
    { "join-war", [](auto& c) -> Promise<> { return c.game.cwar->joinWar(); } },
    { "attack", attack },
    { "substitute", substitute },
    { "join-tournament", [](auto& c) -> Promise<> { return c.game.ctournament->joinTournament(); } },
    { "found-tournament",
        [](auto& c) -> Promise<> {
            // The first argument is 4, 8 or 16, the second a multiple of 60000 up to 600000. The
            // numbers 7 and 23 give 4 << 1 = 8 and 60000 * 4 = 240000.
            return c.game.ctournament->createTournament(4 << (c.first % 3), 60000.0 * double(1 + c.second % 10));
        } },
    { "leave-tournament", [](auto& c) -> Promise<> { return c.game.ctournament->leaveTournament(); } },
    { "bid-nation", bidForNation },
    { "swap-nation",
        [](auto& c) -> Promise<> {
            return c.game.cworldcup->cteam->swapPlayers(
                c.international(), Choice::from(c.game.cworldcup->team->players, c.second));
        } },
    { "heal-nation", [](auto& c) -> Promise<> { return c.game.cworldcup->cteam->healPlayer(c.international(), 1); } },
    { "leave-nation",
        [](auto& c) -> Promise<> {
            // Leaving doesn't go through international(), so it needs its own check for a team.
            Choice::when(bool(c.game.cworldcup->team));
            return c.game.cworldcup->leaveWorldCup();
        } },
    { "link-network", [](auto& c) -> Promise<> { return c.accounts().linkFacebook(true); } },
    { "link-games", [](auto& c) -> Promise<> { return c.accounts().linkGamecenter(true); } },
    { "unlink-network", [](auto& c) -> Promise<> { return c.accounts().unlinkFacebook(); } },
    { "invite", [](auto& c) -> Promise<> { return c.game.cfacebook->invite(); } },
    { "beg", [](auto& c) -> Promise<> { return c.game.cfacebook->ask_heals(); } },
    { "gifts", [](auto& c) -> Promise<> { return c.game.cfacebook->showAcceptRequests(); } },
    { "share", share },
    { "notifications",
        [](auto& c) -> Promise<> {
            // This call gives no promise to pass on, so a resolved one stands in for it.
            c.game.push->setEnabled(c.first % 2);
            return core::resolvedWith();
        } },
};

// Finds an entry by name in either table, as long as its items have a name. An unknown name is a
// mistake in the command and not a lack of choice, hence the runtime_error, which make() lets
// through.
template <class T, std::size_t N> const T& entry(const T (&table)[N], const std::string& name)
{
    const auto* const found = std::ranges::find(table, name, &T::name);
    if (found == std::end(table))
        throw std::runtime_error("there is no " + name);
    return *found;
}

}

// Both numbers go from 0 to 999. They are fitted to the lists only when the decision is made, so a
// command can be written without knowing the club.
std::string decisions::choose(Dice& dice)
{
    return "do " + std::string(dice.oneOf(DECISIONS).name) + " " + std::to_string(dice.below(1000)) + " "
        + std::to_string(dice.below(1000));
}

void decisions::make(CMain& game, const std::string& name, std::size_t first, std::size_t second)
{
    try {
        // Nobody waits for the promise, so the action may still be under way when make() returns.
        // The catch below only covers choices that fail during this call.
        entry(DECISIONS, name).make({ game, first, second }).silent();
    } catch (const NoChoice&) {
    }
}

std::string decisions::chooseScreen(Dice& dice) { return "open " + std::string(dice.oneOf(SCREENS).name); }

// Has nothing to catch, as a screen needs no choice. An unknown name throws, as in make().
void decisions::open(CMain& game, const std::string& screen) { entry(SCREENS, screen).open(*game.cui).silent(); }
