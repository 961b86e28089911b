#pragma once

#include "game/CCache.h"
#include "game/player/PlayerCarac.h"
#include "game/team/Team.h"

namespace game {

// Keeps one object for each club and each player, whichever reply brings their data, and sends the manager's decisions
// about his club to the server. Clubs and players that nothing else holds any more are dropped from time to time, so
// whoever needs one for longer holds it. A Failure of the kind Refused needs no message: the manager has seen one, or
// knows why.
class CTeam : public CCacheMultiple<Ref<Team>> {
public:
    using Players = std::vector<Ref<Player>>;
    using Teams = std::vector<Ref<Team>>;

    using CCacheMultiple::CCacheMultiple;

    std::map<int, Ref<Player>> players; // by id
    Teams friends; // from the social network, sorted by ranking

    // Salaries were paid since the last visit: the sponsor's money of a day less its salaries (negative for a loss),
    // the number of days, and the sponsor's money of a day, or NaN if the server doesn't tell.
    Signal<double, int, double> signalSalaries;
    // The quality of a player of the manager's club has reached a higher whole number.
    Signal<Ref<Player>> signalQualityIncreased;

    void init(); // only for the CTeam of the manager's club, not for that of his national team

    // Returns the club that this instance decides for: the manager's own, or his national team. Null until his own club
    // is loaded. Until the national team is loaded, its CTeam returns his own club, too.
    Ref<Team> team() const;
    void setTeam(Ref<Team> team) { _team = std::move(team); }
    std::optional<int> myTeamId() const; // empty until the club or the national team itself is loaded

    // The get functions return known data at once, and load it again in the background if it is old. The load functions
    // always wait for new data.
    virtual Promise<Ref<Team>> getTeam(int teamId);
    Promise<Ref<Team>> getMyTeam();
    Promise<Ref<Team>> loadTeam(std::optional<int> teamId = {}); // the manager's own club by default
    Promise<Teams> getFriends();
    Promise<Teams> loadFriends();
    // Marks the data of the club as old, so that the next getTeam() loads it again in the background.
    void resetUpdateTimeTeam(const Ref<Team>& team);
    void resetFacebookFriends(); // updates the `facebookFriend` of all clubs
    static int compareTeamNames(const Ref<Team>& one, const Ref<Team>& other);

    // Creates a player of the edition's class.
    virtual Ref<Player> createPlayer();
    // These merge the data of a reply into the shared object of the club or the player, and return the object.
    virtual Ref<Team> handleTeam(Value json, bool dispatchSignal = true);
    virtual Ref<Player> handlePlayer(const Value& json, bool dispatchSignal = true);
    // Returns the player that a match names. The match recorded his data when it began, so only players whose club
    // isn't known are updated with it.
    Ref<Player> playerOnField(const Value& json);
    // Merges a nested model, such as the club in a match. Returns null for missing data, which clears the field; only a
    // PremiumPack stays. Replies of all features use these, so that each club and player stays one object.
    Ref<Model> teamProvider(const ModelType& type, const Value& value, Ref<Model> instance);
    ModelProvider provider();
    // Registers the function that merges models of class T in every reply; the first one for a class stays. `known` is
    // the model that the field has so far, or null.
    template <class T> void mergeBy(Fn<Ref<T>(const Value& json, const Ref<T>& known)> merge)
    {
        _merges.emplace(&ModelType::of<T>(), [merge](const Value& json, const Ref<Model>& known) {
            return Ref<Model>(merge(json, static_cast<T*>(known.get())));
        });
    }

    // Asks the manager whether he wants to spend premium currency, unless `confirm` is false. If he has too little,
    // opens the store and fails. `action` and `data` are for the text, see VPremiumConfirm.
    Promise<> hasPremium(int premium, std::string action = {}, Value data = {}, bool confirm = true);
    // These check that the club can pay. If it can't, they offer to buy what is missing for premium currency, if that
    // is possible, and fail unless the manager does.
    Promise<> hasMoney(int money);
    Promise<> hasHeals(int heals);
    Promise<> hasRecruiterPoints(int points);
    Promise<> canPay(Price price); // a price in premium currency is handled as by hasPremium()
    // The same for an offer that ends after this time. If the manager is asked then whether to buy what is missing, the
    // question closes.
    Promise<> canPay(Price price, Millis left);

    Promise<> buyMoney(int money, bool confirm = true);
    Promise<> buyBuilder();
    // These buy one pack, whose size must be one that has a price.
    Promise<> buyHeals(int heals);
    Promise<> buyRecruiterPoints(int points);

    Promise<Ref<Team>> buyPremiumPack(); // three new players

    // Saves the name and the country of an edited copy of the club.
    Promise<Ref<Team>> saveTeam(Ref<Team> edited);
    Promise<Ref<Team>> setSalaries(double moral); // pays each player what gives him this morale, from 0 to 100
    Promise<Ref<Team>> setMatchBonus(double bonus); // promised to the players for a win, from 0 to 1

    // `type` is an index of C::TRAINING_TYPES.
    Promise<Ref<Team>> startTraining(unsigned type, Players trained);
    Promise<Ref<Team>> premiumTraining(unsigned nb); // buys `nb` instant trainings of the whole team
    // Spends a training point, which shows at once. The server is told of a player's points together, once the manager
    // has spent none on him for a moment. The promise completes when that request is sent.
    Promise<> allocateTrainingPoint(Ref<PlayerCarac> carac);
    // Lets the server spend all training points of the players.
    Promise<Ref<Team>> allocateTrainingPoints(Players trained);
    // Tells the server now of the points that allocateTrainingPoint() has spent.
    void sendAllocations();
    // Resets the settings for how the player plays to the standard values of his post, without saving them.
    void resetStrategyCaracs(Player& player);

    Promise<Ref<Player>> savePlayer(Ref<Player> player);
    Promise<> swapPlayers(Ref<Player> player1, Ref<Player> player2); // swaps their places in the squad
    Promise<Ref<Player>> healPlayer(Ref<Player> player, int quantity); // spends that many heals on him
    Promise<Ref<Team>> healPlayers(Players injured); // spends all heals that they need
    Promise<Ref<Player>> changePlayerPost(Ref<Player> player, std::string post);
    // Dismisses the player.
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
    // Makes pending changes again to the fields that `json` has just overwritten.
    void reapplyPending(const Ref<Player>& player, const Value& json);
    // Forgets the changes without undoing them.
    void removePending(const PendingChanges& finished);
    // Merges the club that the call returns. If the call fails, returns the club as loaded anew.
    Promise<Ref<Team>> mergeOrReload(Promise<Value> call);
    // Notifies listeners of the players, then those of their clubs.
    static void dispatch(const Players& changed);
    [[noreturn]] static void refuse();
    // Shows the error of that name to the manager, then throws.
    [[noreturn]] void refuse(const char* reason) const;
    Promise<> loadBalances(const Ref<Team>& payer = nullptr) const; // by default, the manager's club
    // Returns the smallest pack with more than the missing amount. Refuses with the error `none` if there is no such
    // pack.
    int choosePack(int missing, const Value& prices, const char* none) const;

    // Makes the club the manager's own.
    void handleMyTeam(const Ref<Team>& team);
    void informOtherControllers(const Ref<Team>& team, const Value& json);
    static Players& sortPlayers(Players& list);
    void keepDroppingUnneeded();
    // Drops the clubs, players and guilds that only this cache, that of the guilds and each other hold, unless they
    // were just loaded.
    void dropUnneeded();

    // Doesn't load an outdated club anew: the bill of a payday could come with it, and cover what the manager does.
    Promise<Ref<Team>> getKnownTeam();
    void onBuildingUpdate();
    Promise<> updateMoneyMax(); // updates limits and bonuses that depend on buildings
    Promise<> updateBuildingActivation(); // calls showActivity() for the manager's club
    // Shows on the map whether the team trains, and whether it has injured players.
    void showActivity(const Team& team);

private:
    // Training points spent on one player that the server hasn't been told of.
    struct Allocation {
        std::vector<std::string> names;
        PendingChanges shown;
        Handle countdown;
        Deferred<> sent; // resolved when the request is sent, not when it is answered
    };

    Promise<> sendAllocation(int playerId, Allocation allocation);

    std::map<const ModelType*, Fn<Ref<Model>(const Value&, const Ref<Model>&)>> _merges;
    Ref<Team> _team;
    // Oldest first. The CTeam of the manager's club also holds those of his national team.
    PendingChanges _pendingChanges;
    std::map<int, Allocation> _allocations; // by player id
    Handle _nextDrop;
    Handle _onMember;
    Handle _onPack;
};

}
