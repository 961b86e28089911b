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

// Where a manager's calls about his club are worked off: with his club as it is now, his purse, and the rules.
class Office {
public:
    explicit Office(Session& session);
    // Founds the club at the manager's first call, and lets happen what has come for it since the last one.
    void open();

    // A call with it, whose answer takes the first of the fields in their order. It may have nothing to tell.
    template <class Answer, class... Taken, std::same_as<Field>... Fields>
    static Call call(
        std::string_view verb, std::string_view path, Answer (*answer)(Office&, Taken...), Fields... fields)
    {
        static_assert(sizeof...(Taken) <= sizeof...(Fields));
        const std::vector<Field> row { fields... };
        const auto work = [=](Session& session, const Value& given) {
            [[maybe_unused]] auto field = row.begin();
            const std::tuple<Taken...> taken { as<Taken>(given[(field++)->name])... };
            return Office::work(session, given, [&](Office& office) -> Value {
                const auto all = std::tuple_cat(std::tie(office), taken);
                if constexpr (std::is_void_v<Answer>)
                    std::apply(answer, all);
                else
                    return std::apply(answer, all);
                return nullptr;
            });
        };
        return { verb, path, work, Call::Member, row };
    }

    const Rules& rules;
    const double now;
    Ref<Club> club; // null until it is founded
    const Ranking ranking;

    Store& store() const { return _session.store; }
    const std::string& address() const; // of the server
    // Of the game, in his language.
    const core::Lang& texts() const;
    // The match that the manager looked at last; 0 for none since he has connected.
    int& watchedMatch() const { return _session.watchedMatch; }
    // What shows whether a match was played by the rules of today, see Contest.
    const std::string& trial() const;
    // How many of these there have been, this one among them.
    int count(const std::string& what) const;

    // His own where no other is named; throws when there is none of that id. Each is read once.
    Ref<Club> clubOf(const Value& teamId);
    // As it was left, before what has come for it since: clubOf() lets that happen. Null when there is none.
    Ref<Club> recordOf(int teamId);
    // What has changed in another one.
    void keep(const Club& other) const;
    // The letters to the manager.
    Inbox inbox() const;
    // As only he sees it.
    Value describeClub() const;
    // What lists tell of a club: no squad.
    Value describeBriefly(int teamId) const;

    // Somebody plays it.
    bool isPlayed(int teamId) const;
    // Of the league.
    int levelOf(int teamId) const;
    // Of one that nobody plays, at that time.
    int levelOf(int teamId, double time) const;
    // A club that nobody plays goes on to a higher league, with better players and a larger town.
    void promote(int teamId, int level);

    int gems() const { return _gems; }
    void earnGems(int gems) { _gems += gems; }
    void payGems(int price);
    void payMoney(double price);
    void payPoints(int price);
    void payHeals(int heals);

    // Throws when another club has that name.
    void rename(const std::string& name);

    // Of those in the field, each once; throws for one that is not his. All when the field is missing.
    std::vector<Ref<Player>> players(const Value& ids) const;
    Player& player(const Value& id) const;
    // A new one, at the end of the squad.
    Player& hire(const std::string& post);
    // One who had no club, under an id that no other has.
    Player& sign(const Ref<Player>& player);
    // Throws when the squad would become too small.
    void release(const Ref<Player>& player);

private:
    // What has changed is saved, and times are counted from now on, as the game expects them.
    static Value work(Session& session, const Value& fields, const std::function<Value(Office&)>& answer);
    // A missing one is 0, false or empty, unless it is taken as it is.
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
    // As clubs are called whose manager has chosen no name.
    void nameFreely(Club& other) const;
    void letTimePass(Club& other);
    void save();
    Ref<Club> find(int teamId) const;
    Ref<Club> createOther(int teamId) const;
    Ref<Club> createNation(int teamId) const;
    Value briefOf(int teamId) const;
    // From now on for that team of the manager.
    void act(const Value& teamId);

    Session& _session;
    int _gems;
    std::map<int, Ref<Club>> _clubs; // that were asked for
    std::set<int> _present; // those for which time has passed until now
};

// A whole number, also from a text.
int whole(const Value& field);
// The parts of a text between its commas.
std::vector<std::string> parts(const Value& field);
// What is told of each item.
Value listOf(const auto& items, auto describe)
{
    Value list = Value::list();
    for (const auto& item : items)
        list.push(describe(item));
    return list;
}

}
