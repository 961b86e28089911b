#pragma once

#include "framework/MiniGameServer.h"
#include "game/Area.h"
#include "game/Forward.h"

#include <optional>

namespace game {

// The calls to the game server, grouped by the folders in which they are written. Each returns the data of the reply,
// with times by the clock of this device. Errors that the server reports are also shown to the manager, except for
// savePlayer(), loadReplay(), checkSale(), the lists of auctions, calls in the background and those that the game
// repeats regularly, such as polling(). `price` is what the manager was shown: the server refuses the call if that
// costs more by now.
class CServer : public MiniGameServer {
public:
    using MiniGameServer::MiniGameServer;

    // An omitted id means the manager's own club or guild.
    using Id = std::optional<int>;

    // Runs `calls` at once. Errors that the server reports to requests made during this, but not later (as after a
    // co_await), are not shown. Troubles with the network still are.
    void inBackground(const Fn<void()>& calls);

    // inbox/: polling() tells how much is new for the manager. sendMessage() writes to the given clubs of his guild,
    // or to nobody without `teamIds`.
    Promise<Value> polling();
    Promise<Value> loadMessages();
    Promise<Value> sendMessage(std::string message, std::optional<std::vector<int>> teamIds = {});

    // building/: `premium` pays with premium currency instead of money.
    Promise<Value> loadBuildings(Id teamId = {});
    Promise<Value> unlockBuildingPosition(int position, bool premium, double price);
    Promise<Value> addBuilding(std::string type, int position, double price);
    Promise<Value> upgradeBuilding(int buildingId, double price);
    Promise<Value> cancelBuilding(int buildingId);
    Promise<Value> accelerateBuilding(int buildingId, double price);
    Promise<Value> pickupBuildings(std::vector<int> buildingIds);
    // Moves the building from the first position to the second, and what is there to the first.
    Promise<Value> swapBuildings(int buildingId, int position1, int position2);
    Promise<Value> deleteBuilding(int buildingId);

    // player/: `teamId` may name the manager's national team.
    Promise<Value> savePlayer(const Model& player, Id teamId = {});
    // `position` is that of the second player, which the first one gets.
    Promise<Value> swapPlayers(int playerId1, int playerId2, int position, Id teamId = {});
    Promise<Value> healPlayer(int playerId, int heals, Id teamId = {});
    Promise<Value> healPlayers(std::vector<int> playerIds, double price, Id teamId = {});
    Promise<Value> changePlayerPost(int playerId, std::string post, Id teamId = {});
    Promise<Value> deletePlayer(int playerId);
    // `type` is an index in C::TRAINING_TYPES().
    Promise<Value> startTraining(int type, std::vector<int> playerIds, Id teamId = {});
    Promise<Value> premiumTraining(int nb, Id teamId = {}); // buys `nb` instant trainings of the whole team
    // Spends a point on each skill that is listed; a skill may be listed several times.
    Promise<Value> allocateTrainingPoint(int playerId, std::vector<std::string> caracs, Id teamId = {});
    // Spends all points of these players; the server chooses the skills.
    Promise<Value> allocateTrainingPoints(std::vector<int> playerIds, Id teamId = {});

    // team/
    Promise<Value> loadTeam(Id teamId = {}); // id 0, for an opponent without a club, gives an empty record
    Promise<Value> loadFriendTeams();
    Promise<Value> loadRanking();
    Promise<Value> saveTeam(std::string name, std::string country, double price);
    Promise<Value> setSalaries(double moral); // the morale to pay for, from 0 to 100
    Promise<Value> setMatchBonus(double bonus); // from 0 to 1
    Promise<Value> buyMoney(int money);
    Promise<Value> buyBuilder(double price);
    // `heals` and `points` must be the size of a pack on sale.
    Promise<Value> buyHeals(int heals, Id teamId = {});
    Promise<Value> buyRecruiterPoints(int points);
    Promise<Value> premiumPack(); // buys new players

    // strategy/
    Promise<Value> loadStrategies(Id teamId = {});
    Promise<Value> saveStrategy(const Model& strategy, Id teamId = {});
    Promise<Value> enableStrategy(int strategyId, bool enabled, Id teamId = {});
    Promise<Value> deleteStrategy(int strategyId, Id teamId = {});
    Promise<Value> saveStrategyGroup(const Model& group, Id teamId = {});
    Promise<Value> enableStrategyGroup(int groupId, bool enabled, Id teamId = {});
    // Enables or disables all plays of a game plan.
    Promise<Value> enableStrategies(int groupId, bool enabled, Id teamId = {});
    Promise<Value> deleteStrategyGroup(int groupId, Id teamId = {});

    // match/: playMatch() arranges a friendly match with the club, or without an id with one that the server chooses.
    // Without a `phaseId`, loadMatchPhase() loads the phase that is played now.
    Promise<Value> loadMatches(Id teamId = {});
    Promise<Value> loadRunningMatches();
    // `ballPosition` is the index, in the play's list of players, of the one with the ball; 21 for a defence.
    Promise<Value> testStrategy(const Model& strategy, double ballPosition);
    Promise<Value> loadReplay(int matchId);
    Promise<Value> playMatch(Id teamId = {});
    Promise<Value> loadMatchPhase(int matchId, Id phaseId = {});

    // league/, cup/, tournament/, challenge/, worldcup/
    Promise<Value> loadLeague(Id teamId = {});
    Promise<Value> loadLeagueMatches(Id teamId = {});
    Promise<Value> loadHCup(Id teamId = {});
    Promise<Value> leaveHCup();
    Promise<Value> loadTournament(Id teamId = {});
    Promise<Value> createTournament(int maxTeams, double waitTime); // milliseconds until the start
    Promise<Value> joinTournament(std::string code = {}); // a public one without a code
    Promise<Value> leaveTournament();
    Promise<Value> loadChallenges();
    Promise<Value> startChallenge(int teamId);
    Promise<Value> replaceChallenge(int teamId);
    Promise<Value> loadWorldCup(bool polls = false); // polls show no errors and are not logged
    Promise<Value> bidWorldCup(int auctionId, int value);
    Promise<Value> leaveWorldCup();

    // guild/
    Promise<Value> loadGuild(Id guildId = {});
    Promise<Value> createGuild(std::string name);
    Promise<Value> saveGuild(const Model& guild, double price);
    Promise<Value> saveGuildRights(int teamId, int right); // a GuildTeam::Title, or CGuild::EXCLUDED
    Promise<Value> joinGuild(int guildId);
    Promise<Value> leaveGuild();
    Promise<Value> inviteGuild(int teamId);
    // Ranks by fans, or by the field that `type` names. With a `name`, finds only guilds whose names contain it.
    // Limit 0 leaves their number to the server.
    Promise<Value> loadGuildsRanking(std::string name = {}, int offset = 0, int limit = 0, std::string type = {});
    Promise<Value> loadRecommendedGuilds(int limit = 0);
    Promise<Value> loadWar(Id guildId = {});
    Promise<Value> joinWar();
    Promise<Value> playWarMatch(int teamId);
    // Sends the second club into the war instead of the first one. Both are of the manager's guild.
    Promise<Value> swapWarTeams(int teamId1, int teamId2);
    // The reply to both calls contains the messages after `since`, which is 0 at first, then the `d` of the last reply.
    Promise<Value> loadChatMessages(Value since);
    Promise<Value> sendChatMessages(Value since, std::string message, std::string type = {});

    // achievement/
    Promise<Value> loadAchievements();
    Promise<Value> completeAchievement(std::string type);
    Promise<Value> loadRecords(Id teamId = {});

    // market/: `quality` and `level` are the lowest that are listed. Limit 0 leaves the number of offers to the server.
    Promise<Value> loadAuctions(
        std::optional<std::vector<std::string>> posts = {}, int quality = 0, int offset = 0, int limit = 0);
    Promise<Value> bidAuction(int playerId, int value);
    Promise<Value> createAuction(int playerId, int value = 0); // `value` is the least price
    Promise<Value> checkSale(int playerId); // fails if the club can't sell the player, even if it can pay the fee
    Promise<Value> creditAuctionsVideo(); // gives scout points for a watched video
    Promise<Value> loadGearsAuctions(
        std::optional<std::vector<std::string>> types = {}, int level = 0, int offset = 0, int limit = 0);
    Promise<Value> bidGear(int gearId, int value);
    Promise<Value> buyGear(int gearId, double price);
    Promise<Value> refreshGears(bool force); // true pays for new gear if it isn't due yet

protected:
    enum Flags {
        FLAGS_NONE = 0,
        FLAG_LOG = 1,
        FLAG_ARGS = 2, // logs the parameters, too
        FLAG_JSON = 4, // logs the whole reply, too
        FLAG_ERROR_DIALOG = 8,
        FLAGS_DEFAULT = FLAG_LOG | FLAG_ERROR_DIALOG,
        FLAGS_ALL = -1,
    };

    // Each of these makes a call. Parameters that are null are not sent. When a change fails, the areas of `changes`
    // and the club are loaded anew, unless `changes` is Area::None.

    // A call that changes nothing.
    Promise<Value> read(std::string path, Value params = {}, int flags = FLAGS_DEFAULT)
    {
        return request(CallKind::Reads, Area::None, "GET", std::move(path), std::move(params), flags);
    }
    // A change that can be repeated: made twice, it changes no more than once.
    Promise<Value> set(
        Areas changes, std::string method, std::string path, Value params = {}, int flags = FLAGS_DEFAULT)
    {
        return request(CallKind::Repeats, changes, std::move(method), std::move(path), std::move(params), flags);
    }
    // A change that counts each time it is made.
    Promise<Value> act(
        Areas changes, std::string method, std::string path, Value params = {}, int flags = FLAGS_DEFAULT)
    {
        return request(CallKind::Counts, changes, std::move(method), std::move(path), std::move(params), flags);
    }

    // These return null for an omitted parameter.
    static Value given(Id id) { return id ? Value(*id) : nullptr; }
    static Value given(const std::string& text) { return text.empty() ? nullptr : Value(text); }
    static Value unlessZero(int number) { return number ? Value(number) : nullptr; }
    static Value text(const Model& model); // its JSON
    // Returns the items with commas between them.
    template <class T> static Value joined(const std::vector<T>& items)
    {
        return Value(std::vector<Value>(items.begin(), items.end())).toText();
    }
    template <class T> static Value joined(const std::optional<std::vector<T>>& items)
    {
        return items ? joined(*items) : nullptr;
    }

private:
    Promise<Value> request(CallKind kind, Areas changes, std::string method, std::string path, Value params, int flags);

    bool _isInBackground = false;
};

}
