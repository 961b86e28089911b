#pragma once

#include "runtime/Numbers.h"
#include "server/club/Club.h"
#include "server/club/Rules.h"
#include "server/host/Call.h"
#include "server/office/Ranking.h"

#include <concepts>
#include <map>
#include <optional>
#include <set>
#include <tuple>

namespace server {

class Inbox;

// The context of a call by a manager: his club in its present state, his gems, and the rules.
class Office {
public:
    explicit Office(Session& session);
    // Founds the club at the manager's first call, and brings it up to the present moment.
    void advance();

    // Creates a call from a function that answers it. `answer` gets an Office and the values of the first fields, in
    // their order. It may return nothing.
    template <class Answer, class... Taken, std::same_as<Field>... Fields>
    static Call call(
        std::string_view verb, std::string_view path, Answer (*answer)(Office&, Taken...), Fields... fields)
    {
        static_assert(sizeof...(Taken) <= sizeof...(Fields));
        const std::vector<Field> row { fields... };
        const auto answerCall = [=](Session& session, const Value& given) {
            [[maybe_unused]] auto field = row.begin();
            const std::tuple<Taken...> taken { as<Taken>(given[(field++)->name])... };
            return Office::run(session, given, [&](Office& office) -> Value {
                const auto all = std::tuple_cat(std::tie(office), taken);
                if constexpr (std::is_void_v<Answer>)
                    std::apply(answer, all);
                else
                    return std::apply(answer, all);
                return nullptr;
            });
        };
        return { verb, path, answerCall, Call::Member, row };
    }

    const Rules& rules;
    // Time of the call, in milliseconds since 1970. While the club catches up with an absence, a time within that.
    const double now;
    double timeOfCall() const { return _session.now; }
    // The manager's club, or the national team that he leads if the call selects it. Null until the club is founded.
    Ref<Club> club;
    const Ranking ranking;

    Store& store() const { return _session.store; }
    const std::string& address() const; // address of the web site, without a slash at the end
    // Returns the texts of the game in the manager's language.
    const core::Lang& texts() const;
    // Increments the stored counter of that name, and returns its new value, which serves as an id or a seed.
    int count(const std::string& what) const;

    // Returns a club in its present state; `club` when `teamId` is undefined. Throws when there is no such club.
    Ref<Club> clubOf(const Value& teamId);
    // Like clubOf(), but doesn't bring the club up to the present moment. Returns null when there is no such club.
    Ref<Club> recordOf(int teamId);
    // Saves changes to another club that somebody plays, or to a national team. Changes to any other club are lost
    // after the call. `club` itself is saved at the end of the call.
    void save(const Club& other) const;
    // The letters of `club`.
    Inbox inbox() const;
    // Describes `club` with what only its manager may see.
    Value describeClub() const;
    // Describes a club by the few fields that lists show.
    Value describeBriefly(int teamId) const;

    // True for a club that a manager plays or has given up, and for a national team that a manager leads.
    bool isPlayed(int teamId) const;
    bool isGivenUp(const Club& played) const; // whether its manager has started over and can't come back
    int levelOf(int teamId) const;
    // Returns the league level that a club which nobody plays had at a past time.
    int levelOf(int teamId, double time) const;
    // Moves a club that nobody plays to a higher or lower league level, which also changes its players and its town.
    void promote(int teamId, int level);

    int gems() const { return _gems; }
    void earnGems(int gems) { _gems += gems; }
    // Each of these throws when the manager or `club` has too little, or the price has risen since the manager saw it.
    void payGems(int price);
    void payMoney(double price);
    void payScoutPoints(int price);
    void payHeals(int heals);

    // Renames the manager's club. Throws when another manager's club has a name that looks the same. If a club
    // that was given up has such a name, that club gets another one.
    void rename(const std::string& name);

    // Returns the players of `club` with these ids, which are separated by commas, or all its players when `ids` is
    // undefined. Throws for an unknown id.
    std::vector<Ref<Player>> players(const Value& ids) const;
    Player& player(const Value& id) const; // throws for an unknown id
    // Creates a player of that post at the end of the squad, of any age unless one is given.
    Player& hire(const std::string& post, std::optional<int> age = {});
    // Adds a player who had no club, and gives him a new id.
    Player& sign(const Ref<Player>& player);
    // Removes a player from the squad. Throws when checkRelease() does.
    void release(const Ref<Player>& player);
    void checkRelease() const; // throws when the squad is too small to lose a player

private:
    // Answers a call, and saves what has changed. Times in the reply are relative to `now`, as the game
    // expects them.
    static Value run(Session& session, const Value& fields, const std::function<Value(Office&)>& answer);
    // Converts a field to the type of a parameter. A missing field becomes 0, false or empty, except for a Value.
    template <class T> static T as(const Value& field)
    {
        if constexpr (std::same_as<T, int>)
            return toInt(field.number());
        else if constexpr (std::same_as<T, double>)
            return field.number(0);
        else if constexpr (std::same_as<T, bool>)
            return field.flag();
        else if constexpr (std::same_as<T, std::string>)
            return std::string(field.text());
        else
            return field;
    }
    // The same office at an earlier time, which the manager's club hasn't reached yet.
    Office(const Office& present, double time);
    void found();
    // Returns the first time after `last` that changes what follows, such as the end of a season. INFINITY for none.
    double nextTurn(double last);
    // Brings the manager's club up to `now`, except for what it shares with others, such as guilds.
    void catchUp();
    // Gives a club the name that belongs to its id, with a number behind it if that name is taken.
    void nameFreely(Club& other) const;
    void advance(Club& other);
    void save();
    Ref<Club> load(int teamId) const;
    Ref<Club> createOther(int teamId) const; // for a club that nobody plays
    Ref<Club> createNation(int teamId) const;
    Value briefOf(int teamId) const; // the fields for lists, for a club that somebody plays
    // Puts the national team that the manager leads in the place of his club, for the rest of the call.
    void selectTeam(const Value& teamId);

    void pay(auto& purse, auto price, const char* lack, const char* name);

    Session& _session;
    int _gems;
    double _agreed = INFINITY; // what is left of the price that the manager was shown
    std::map<int, Ref<Club>> _clubs; // clubs that were loaded during this call
    std::set<int> _present; // ids of other clubs that have been brought up to the present moment
};

// Converts a number, or a text with one, to a whole number. Returns 0 for anything else.
int whole(const Value& field);
// Returns a list of what `describe` returns for each item.
Value listOf(const auto& items, auto describe)
{
    Value list = Value::list();
    for (const auto& item : items)
        list.push(describe(item));
    return list;
}

}
