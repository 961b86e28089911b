#pragma once

#include "game/CCache.h"
#include "game/player/PlayerCarac.h"
#include "game/team/Team.h"

namespace game {

// All clubs and players, one object each whatever reply brings them, and what the manager decides about his own. A
// failure of the kind Refused was shown, or needs no words.
class CTeam : public CCacheMultiple<Ref<Team>> {
public:
    using Players = std::vector<Ref<Player>>;
    using Teams = std::vector<Ref<Team>>;

    using CCacheMultiple::CCacheMultiple;

    std::map<int, Ref<Player>> players; // by id
    Teams friends; // of the social network, by ranking

    // The club was told what each of these days has left it.
    Signal<double, int> signalSalaries;
    Signal<Ref<Player>> signalQualityIncreased; // of a player of his

    void init();

    // The club that plays and pays here: the manager's own, or his national team.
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

    // Of the edition's sport.
    virtual Ref<Player> createPlayer();
    // Merge data into the shared objects.
    virtual Ref<Team> handleTeam(Value json, bool dispatchSignal = true);
    virtual Ref<Player> handlePlayer(const Value& json, bool dispatchSignal = true);
    // Somebody on a field. The match has kept him as he was: it tells nothing new of a player whose club is known.
    Ref<Player> playerOnField(const Value& json);
    // For the data of all features, which has clubs, players and more of what they share in it.
    Ref<Model> teamProvider(const ModelType& type, const Value& value, Ref<Model> instance);
    ModelProvider provider();
    // Whoever keeps the models of a class merges their data, whichever reply brings it.
    template <class T> void mergeBy(Fn<Ref<T>(const Value& json, const Ref<T>& known)> merge)
    {
        _merges.emplace(&ModelType::of<T>(), [merge](const Value& json, const Ref<Model>& known) {
            return Ref<Model>(merge(json, static_cast<T*>(known.get())));
        });
    }

    // Before a purchase: what is missing is bought, once the manager has agreed. Else they fail.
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

    // The name and the country, from a copy of the own club.
    Promise<Ref<Team>> saveTeam(Ref<Team> edited);
    Promise<Ref<Team>> setSalaries(double moral);
    Promise<Ref<Team>> setMatchBonus(double bonus);

    Promise<Ref<Team>> startTraining(unsigned type, Players trained);
    Promise<Ref<Team>> premiumTraining(unsigned nb);
    // Shows at once; the server gets all points of a player together, some time after the last one.
    Promise<> allocateTrainingPoint(Ref<PlayerCarac> carac);
    Promise<Ref<Team>> allocateTrainingPoints(Players trained);
    // Those that still wait go out at once.
    void sendAllocations();
    void resetStrategyCaracs(Player& player);

    Promise<Ref<Player>> savePlayer(Ref<Player> player);
    Promise<> swapPlayers(Ref<Player> player1, Ref<Player> player2);
    Promise<Ref<Player>> healPlayer(Ref<Player> player, int quantity);
    Promise<Ref<Team>> healPlayers(Players injured);
    Promise<Ref<Player>> changePlayerPost(Ref<Player> player, std::string post);
    Promise<> deletePlayer(Ref<Player> player);

protected:
    // What becomes of the fields of a player.
    using Changes = std::map<std::string, Fn<Value(Value known)>, std::less<>>;
    // What shows before the server knows it. Until it has answered, it changes its older data, too.
    struct Decision : Object {
        Ref<Player> player;
        Changes changes;
    };
    using Decisions = std::vector<Ref<Decision>>;

    void construct() override;
    void onDispose() override;

    Ref<Decision> decide(const Ref<Player>& player, Changes changes);
    void decideAgain(const Ref<Player>& player, const Value& json);
    void forget(const Decisions& settled);
    // The team as the answer has it, or as it is after a failure.
    Promise<Ref<Team>> showOutcome(Promise<Value> call);
    static void dispatch(const Players& changed);
    [[noreturn]] static void refuse();
    // Tells the manager why.
    [[noreturn]] void refuse(const char* reason) const;
    // The smallest one with more than that; refuses for that reason when there is none.
    int packFor(int missing, const Value& prices, const char* none) const;

    void handleMyTeam(const Ref<Team>& team);
    void followMyTeam(const Ref<Team>& team, const Value& json);
    static Players& sortPlayers(Players& list);

    void onBuildingUpdate();
    Promise<> updateMoneyMax();
    Promise<> updateBuildingActivation();
    void showActivity(const Team& team);

private:
    // The points that a player got since the last call.
    struct Allocation {
        std::vector<std::string> names;
        Decisions shown;
        Handle countdown;
        Deferred<> sent;
    };

    Promise<> sendAllocation(int playerId, Allocation allocation);

    std::map<const ModelType*, Fn<Ref<Model>(const Value&, const Ref<Model>&)>> _merges;
    Ref<Team> _team;
    Decisions _decisions; // in their order; those of the manager's club and of his national team together
    std::map<int, Allocation> _allocations; // by player
    Handle _onMember;
    Handle _onPack;
};

}
