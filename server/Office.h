#pragma once

#include "runtime/Numbers.h"
#include "server/Call.h"
#include "server/Club.h"
#include "server/Ranking.h"
#include "server/Rules.h"

#include <concepts>
#include <map>
#include <set>
#include <tuple>

namespace server {

class Inbox;

// The context of a call about a manager's club: the club in its present state, his gems, and the rules.
class Office {
public:
    explicit Office(Session& session);
    // Founds the club at the manager's first call, and brings it up to the present moment.
    void advance();

    // Creates a call that is answered with an Office. `answer` gets the first fields in their order, and may return
    // nothing.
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
    const double now;
    Ref<Club> club; // null until it is founded
    const Ranking ranking;

    Store& store() const { return _session.store; }
    const std::string& address() const; // of the server
    // Returns the texts of the game in the manager's language.
    const core::Lang& texts() const;
    // Id of the match that the manager looked at last; 0 when there is none in this session.
    int& watchedMatch() const { return _session.watchedMatch; }
    // See Contest::fingerprint().
    const std::string& rulesFingerprint() const;
    // Increments the counter of that name, and returns it.
    int count(const std::string& what) const;

    // Returns a club in its present state, the manager's own when `teamId` is undefined. Throws when there is none.
    Ref<Club> clubOf(const Value& teamId);
    // Returns a club as it was stored, while clubOf() brings it up to the present moment. Null when there is none.
    Ref<Club> recordOf(int teamId);
    // Saves changes to another club.
    void save(const Club& other) const;
    // The letters of the manager's club.
    Inbox inbox() const;
    // Returns the manager's club with what only he may see.
    Value describeClub() const;
    // Returns the few fields that lists show of a club.
    Value describeBriefly(int teamId) const;

    // True when the club has a manager.
    bool isPlayed(int teamId) const;
    // The league level of a club.
    int levelOf(int teamId) const;
    // The league level at a past time, for a club that nobody plays.
    int levelOf(int teamId, double time) const;
    // Moves a club that nobody plays to another league level, which also changes its players and its town.
    void promote(int teamId, int level);

    int gems() const { return _gems; }
    void earnGems(int gems) { _gems += gems; }
    void payGems(int price);
    void payMoney(double price);
    void payPoints(int price);
    void payHeals(int heals);

    // Renames the manager's club. Throws when another club has that name.
    void rename(const std::string& name);

    // Returns the named players of the club, each once, or all when `ids` is undefined. Throws for an unknown id.
    std::vector<Ref<Player>> players(const Value& ids) const;
    Player& player(const Value& id) const;
    // Creates a player at the end of the squad.
    Player& hire(const std::string& post);
    // Adds a player who had no club, with a new id.
    Player& sign(const Ref<Player>& player);
    // Removes a player. Throws when the squad would become too small.
    void release(const Ref<Player>& player);

private:
    // Answers a call, and saves what has changed. Times in the reply are relative to now, as the game expects them.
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
    void found();
    // Gives a club an unused name from the list for clubs that nobody has named.
    void nameFreely(Club& other) const;
    void advance(Club& other);
    void save();
    Ref<Club> load(int teamId) const;
    Ref<Club> createOther(int teamId) const;
    Ref<Club> createNation(int teamId) const;
    Value briefOf(int teamId) const;
    // Makes the rest of the call work on that team of the manager.
    void selectTeam(const Value& teamId);

    Session& _session;
    int _gems;
    std::map<int, Ref<Club>> _clubs; // clubs that were loaded during this call
    std::set<int> _present; // clubs that are up to date
};

// Converts a number, or a text with one, to a whole number.
int whole(const Value& field);
// Splits a text at its commas.
std::vector<std::string> parts(const Value& field);
// Returns a list of what `describe` returns for each item.
Value listOf(const auto& items, auto describe)
{
    Value list = Value::list();
    for (const auto& item : items)
        list.push(describe(item));
    return list;
}

}
