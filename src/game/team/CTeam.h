#pragma once

#include "game/CCache.h"
#include "game/player/PlayerCarac.h"
#include "game/team/Team.h"

namespace game {

// Keeps one object for each club and each player, whichever reply brings their data, and sends the manager's decisions
// about his club to the server. A Failure of the kind Refused needs no message: the manager has seen one, or knows why.
class CTeam : public CCacheMultiple<Ref<Team>> {
public:
    using Players = std::vector<Ref<Player>>;
    using Teams = std::vector<Ref<Team>>;

    using CCacheMultiple::CCacheMultiple;

    std::map<int, Ref<Player>> players; // by id
    Teams friends; // from the social network, sorted by ranking

    // Salaries were paid since the last visit: the income of each day after salaries, and the number of days.
    Signal<double, int> signalSalaries;
    Signal<Ref<Player>> signalQualityIncreased; // one of the manager's players got better

    void init();

    // Returns the club that this instance decides for: the manager's own, or his national team.
    Ref<Team> team() const;
    void setTeam(Ref<Team> team) { _team = std::move(team); }
    std::optional<int> myTeamId() const;

    virtual Promise<Ref<Team>> getTeam(int teamId);
    Promise<Ref<Team>> getMyTeam();
    Promise<Ref<Team>> loadTeam(std::optional<int> teamId = {});
    Promise<Teams> getFriends();
    Promise<Teams> loadFriends();
    void resetUpdateTimeTeam(const Ref<Team>& team);
    void resetFacebookFriends();
    static int compareTeamNames(const Ref<Team>& one, const Ref<Team>& other);

    // Creates a player of the edition's class.
    virtual Ref<Player> createPlayer();
    // These merge the data of a reply into the shared object of the club or the player, and return the object.
    virtual Ref<Team> handleTeam(Value json, bool dispatchSignal = true);
    virtual Ref<Player> handlePlayer(const Value& json, bool dispatchSignal = true);
    // Returns the player that a match names. The match recorded his data when it began, so only players whose club
    // isn't known are updated with it.
    Ref<Player> playerOnField(const Value& json);
    // Merges a nested model, such as the club in a match. Replies of all features use these, so that each club and
    // player stays one object.
    Ref<Model> teamProvider(const ModelType& type, const Value& value, Ref<Model> instance);
    ModelProvider provider();
    // Registers the function that merges models of class T in every reply.
    template <class T> void mergeBy(Fn<Ref<T>(const Value& json, const Ref<T>& known)> merge)
    {
        _merges.emplace(&ModelType::of<T>(), [merge](const Value& json, const Ref<Model>& known) {
            return Ref<Model>(merge(json, static_cast<T*>(known.get())));
        });
    }

    // These check before a purchase that the manager can pay. If he can't, they offer to buy what is missing, and fail
    // unless he does.
    Promise<> hasPremium(int premium, std::string action = {}, Value data = {}, bool confirm = true);
    Promise<> hasMoney(int money);
    Promise<> hasHeals(int heals);
    Promise<> hasRecruiterPoints(int points);
    Promise<> canPay(Price price);

    Promise<> buyMoney(int money, bool confirm = true);
    Promise<> buyBuilder();
    Promise<> buyHeals(int heals);
    Promise<> buyRecruiterPoints(int points);
    Promise<Ref<Team>> buyPremiumPack();

    // Saves the name and the country of an edited copy of the club.
    Promise<Ref<Team>> saveTeam(Ref<Team> edited);
    Promise<Ref<Team>> setSalaries(double moral);
    Promise<Ref<Team>> setMatchBonus(double bonus);

    Promise<Ref<Team>> startTraining(unsigned type, Players trained);
    Promise<Ref<Team>> premiumTraining(unsigned nb);
    // Spends a training point at once on the screen. The server is told of a player's points together, when no other
    // has followed for a while.
    Promise<> allocateTrainingPoint(Ref<PlayerCarac> carac);
    Promise<Ref<Team>> allocateTrainingPoints(Players trained);
    // Sends the training points that wait for more.
    void sendAllocations();
    void resetStrategyCaracs(Player& player);

    Promise<Ref<Player>> savePlayer(Ref<Player> player);
    Promise<> swapPlayers(Ref<Player> player1, Ref<Player> player2);
    Promise<Ref<Player>> healPlayer(Ref<Player> player, int quantity);
    Promise<Ref<Team>> healPlayers(Players injured);
    Promise<Ref<Player>> changePlayerPost(Ref<Player> player, std::string post);
    Promise<> deletePlayer(Ref<Player> player);

protected:
    // New values of a player's fields by name, each computed from the known value.
    using Changes = std::map<std::string, Fn<Value(Value known)>, std::less<>>;
    // A change that the screens show before the server has confirmed it. Older data that arrives meanwhile gets the
    // change, too.
    struct PendingChange : Object {
        Ref<Player> player;
        Changes changes;
    };
    using PendingChanges = std::vector<Ref<PendingChange>>;

    void construct() override;
    void onDispose() override;

    Ref<PendingChange> applyPending(const Ref<Player>& player, Changes changes);
    void reapplyPending(const Ref<Player>& player, const Value& json);
    void removePending(const PendingChanges& finished);
    // Merges the club that the call returns. If the call fails, loads the club instead.
    Promise<Ref<Team>> mergeOrReload(Promise<Value> call);
    static void dispatch(const Players& changed);
    [[noreturn]] static void refuse();
    // Shows the reason to the manager, then throws.
    [[noreturn]] void refuse(const char* reason) const;
    // Returns the smallest pack with more than the missing amount. Refuses with the error `none` if there is no such
    // pack.
    int choosePack(int missing, const Value& prices, const char* none) const;

    void handleMyTeam(const Ref<Team>& team);
    void updateFeatures(const Ref<Team>& team, const Value& json);
    static Players& sortPlayers(Players& list);

    void onBuildingUpdate();
    Promise<> updateMoneyMax();
    Promise<> updateBuildingActivation();
    void showActivity(const Team& team);

private:
    // Training points spent on one player that the server hasn't been told of.
    struct Allocation {
        std::vector<std::string> names;
        PendingChanges shown;
        Handle countdown;
        Deferred<> sent;
    };

    Promise<> sendAllocation(int playerId, Allocation allocation);

    std::map<const ModelType*, Fn<Ref<Model>(const Value&, const Ref<Model>&)>> _merges;
    Ref<Team> _team;
    // Oldest first. The CTeam of the manager's club also holds those of his national team.
    PendingChanges _pendingChanges;
    std::map<int, Allocation> _allocations; // by player id
    Handle _onMember;
    Handle _onPack;
};

}
