/*
 * Keeps a guild's chat as one stored record, with its lines in order of time. Lines may be written
 * ahead with a later time, which is how other members seem to answer after a while; forEachShown
 * stops at the first that isn't due. It also numbers the lines, and the stored number of the last
 * one read tells what is new to a member. Med kits travel as lines too: a gift reaches the
 * receiver's club only when he reads the chat, through takeHeals. Changes to the room must end in
 * save, which add does itself.
 */
#include "server/Chat.h"

#include "core/Lang.h"
#include "runtime/Json.h"
#include "runtime/Numbers.h"
#include "server/Dice.h"
#include "server/Office.h"
#include "server/Store.h"

#include <algorithm>

namespace server {

constexpr auto KIND = "chat", READ = "chatRead";
constexpr std::size_t KEPT = 200;
constexpr int FIRST_LINES = 6;
// What others say: a line holds the key of its text, and each reader sees it in his language.
constexpr int OTHERS_LINES = 10, OTHERS_ANSWERS = 5;

static double timeOf(const Value& line) { return line["t"].number(0); }

// Who gets a med kit by it; nobody by most.
static std::string receiverOf(const Value& line)
{
    // A request for med kits has an empty text and a gift has the receiver's team id, so a request
    // gives an empty string here as well.
    return line["type"].text() == Chat::HEALS ? std::string(line["m"].text()) : "";
}

Chat::Chat(Office& office, Guild& guild)
    : Desk(office)
    , _guild(guild)
    , _room(office.store().load(KIND, guild.guildId))
{
    if (_room.isRecord())
        return;
    // A new room starts with some past talk. Each line moves "next" on by 10 to 30 minutes, 20 on
    // average, so six lines fill about the last two hours; the last of them may still lie ahead.
    _room = Value::record({ { "list", Value::list() }, { "next", office.now - FIRST_LINES * 20 * Time::MINUTE } });
    for (int line = 0; line < FIRST_LINES; ++line)
        talk();
}

void Chat::save() { _office.store().save(KIND, _guild.guildId, _room); }

void Chat::add(int teamId, std::string_view type, std::string text, double time)
{
    const auto& kept = _room["list"].items();
    std::vector<Value> lines(kept.begin(), kept.end());
    // Behind lines of the same time, so that lines added at one moment keep their order.
    const auto after = std::ranges::upper_bound(lines, time, {}, timeOf);
    lines.insert(after,
        Value::record({ { "id", teamId }, { "type", std::string(type) }, { "m", std::move(text) }, { "t", time } }));
    if (lines.size() > KEPT) {
        // The oldest line has the number after "dropped". If it is a gift that its receiver hasn't
        // read, it is noted in "owed" before it goes, or he would lose the med kit.
        const int number = whole(_room["dropped"]) + 1;
        if (const auto receiver = receiverOf(lines.front()); !receiver.empty() && number > lastRead(receiver)) {
            Value owed = _room["owed"].isRecord() ? _room["owed"] : Value::record();
            owed.set(receiver, whole(owed[receiver]) + 1);
            _room.set("owed", owed);
        }
        lines.erase(lines.begin());
        _room.set("dropped", number);
    }
    _room.set("list", std::move(lines));
    save();
}

void Chat::takeBackTitle(int teamId)
{
    Value kept = Value::list();
    // Only lines that nobody has seen yet are removed, so the numbers of those already shown stay
    // as they are.
    for (const Value& line : _room["list"].items())
        if (timeOf(line) <= _office.now || line["type"].text() != RIGHT || line["id"] != Value(teamId))
            kept.push(line);
    _room.set("list", std::move(kept));
    save();
}

const GuildMember* Chat::pickOther(Dice& dice) const
{
    std::vector<const GuildMember*> others;
    for (const auto& member : _guild.members)
        if (!_office.isPlayed(member->teamId))
            others.push_back(member.get());
    // The guild owns the member; the result is null if all members are played.
    return others.empty() ? nullptr : dice.pick(others);
}

// The next line that somebody writes by himself.
void Chat::talk()
{
    const double time = _room["next"].number(0);
    Dice dice(_office.count("lines"));
    // This is set before any return, so the time moves on even when nobody is there to speak.
    _room.set("next", time + dice.between(10, 30) * Time::MINUTE);
    const auto* const speaker = pickOther(dice);
    if (!speaker)
        return save();
    const bool asks = dice.number(4) == 0; // for med kits
    if (asks)
        return add(speaker->teamId, HEALS, "", time);
    // None that was just said.
    const int line = (whole(_room["line"]) + 1 + dice.number(3)) % OTHERS_LINES;
    _room.set("line", line);
    add(speaker->teamId, "", "others.chat." + std::to_string(line + 1), time);
}

void Chat::write(std::string text)
{
    add(_office.club->teamId, "", std::move(text), _office.now);
    Dice dice(_office.count("lines"));
    // The answer is stored at once, but shows only when its time has come.
    if (const auto* const other = pickOther(dice))
        add(other->teamId, "", "others.answer." + std::to_string(1 + dice.number(OTHERS_ANSWERS)),
            _office.now + dice.between(8, 40) * Time::SECOND);
}

void Chat::tellOf(const Fixture& match)
{
    const auto describeSide = [&](int teamId, int score) {
        return Value::record(
            { { "teamId", teamId }, { "name", _office.describeBriefly(teamId)["name"] }, { "score", score } });
    };
    // The names and scores are kept as they are now; later changes to the match don't reach the
    // line.
    const Value told { { "matchId", match.matchId }, { "type", match.type }, { "startTime", match.startTime },
        { "dom", describeSide(match.dom, match.domScore) }, { "ext", describeSide(match.ext, match.extScore) },
        { "running", !match.played } };
    add(_office.club->teamId, MATCH, writeJson(told), _office.now);
}

void Chat::askForHeals()
{
    auto& club = *_office.club;
    if (club.guildHealTime > _office.now)
        throw Refusal("guild.healsTooSoon");
    club.guildHealTime = _office.now + _office.rules.data("guildHealTime");
    add(club.teamId, HEALS, "", _office.now);
    // Each gives one, a while after the other.
    Dice dice(_office.count("lines"));
    std::vector<int> helpers;
    // Makes 3 to 7 tries, and one that picks an earlier helper again is lost, so a small guild
    // gives fewer. The third helper's gift comes after 30 to 90 seconds.
    for (int left = 3 + dice.number(5); left > 0; --left)
        if (const auto* const other = pickOther(dice); other && !std::ranges::count(helpers, other->teamId)) {
            helpers.push_back(other->teamId);
            const double time = _office.now + double(helpers.size()) * dice.between(10, 30) * Time::SECOND;
            add(other->teamId, HEALS, std::to_string(club.teamId), time);
        }
}

void Chat::giveHeal(int teamId)
{
    const int own = _office.club->teamId;
    const std::string receiver = std::to_string(teamId);
    if (!_guild.memberOf(teamId))
        throw Refusal("guild.notMember");
    bool isOpen = false;
    int given = 0;
    forEachShown([&](int, const Value& line) {
        if (line["type"].text() != HEALS)
            return;
        // The latest request counts and starts afresh. It closes for good once the caller has
        // given or the limit is reached: with a limit of 3, the third gift closes it.
        if (line["m"].text().empty() && line["id"] == Value(teamId)) {
            isOpen = teamId != own;
            given = 0;
        } else if (line["m"].text() == receiver) {
            isOpen = isOpen && line["id"] != Value(own) && ++given < _office.rules.data("guildMaxHeals");
        }
    });
    if (!isOpen)
        throw Refusal("guild.healsEnough");
    _office.payHeals(1);
    add(own, HEALS, receiver, _office.now);
    // Gifts by players are counted here, at once; those of other members are counted in takeHeals,
    // when they are received.
    countHeal(own, teamId);
}

void Chat::countHeal(int from, int to)
{
    if (auto* const giver = _guild.memberOf(from))
        ++giver->healsSent;
    if (auto* const receiver = _guild.memberOf(to))
        ++receiver->healsReceived;
    Guilds(_office).save(_guild);
}

// Lines have numbers in the order in which they show, so what comes later never stands before what was read.
template <class F> int Chat::forEachShown(F call) const
{
    // With 5 lines dropped and 3 due, the numbers are 6, 7 and 8, and 8 is returned. If none is
    // due, it is the number of dropped lines.
    int number = toInt(_room["dropped"].number(0));
    for (const Value& line : _room["list"].items()) {
        if (timeOf(line) > _office.now)
            break;
        call(++number, line);
    }
    return number;
}

// Numbers belong to one room, so a team has a separate mark in each guild.
std::string Chat::readerId(const std::string& teamId) const { return std::to_string(_guild.guildId) + "/" + teamId; }

int Chat::lastRead(const std::string& teamId) const { return whole(_office.store().load(READ, readerId(teamId))); }

// Returns the med kits that have come since the last reading: those owed from dropped lines and
// those in new lines. It moves the reading mark and clears the debt, so a second call at the same
// moment finds none.
int Chat::takeHeals(int teamId)
{
    const auto receiver = std::to_string(teamId);
    const int former = lastRead(receiver);
    int heals = whole(_room["owed"][receiver]);
    const int last = forEachShown([&](int number, const Value& line) {
        if (number <= former || receiverOf(line) != receiver)
            return;
        ++heals;
        // A player's gift was already counted by giveHeal.
        if (const int giver = whole(line["id"]); !_office.isPlayed(giver))
            countHeal(giver, teamId);
    });
    _office.store().save(READ, readerId(receiver), last);
    if (_room["owed"].has(receiver)) {
        _room.at("owed").remove(receiver);
        save();
    }
    return heals;
}

Value Chat::read(double since)
{
    if (_room["next"].number(0) <= _office.now) {
        // Moved up to now, or a line from the past would slip in before lines already read and
        // shift their numbers. After a long silence this adds one line, not all that were missed.
        _room.set("next", _office.now);
        talk();
    }
    Value list = Value::list();
    _office.club->heals += takeHeals(_office.club->teamId);
    const auto& texts = _office.texts();
    // The line is a copy, so the changes for this reader don't get into the room. "since" is a
    // line number, not a time, and the "d" of one reply serves as the next.
    const int last = forEachShown([&](int number, Value line) {
        if (number <= since)
            return;
        line.set("n", _office.describeBriefly(toInt(line["id"].number()))["name"]);
        line.set("m", texts.st(line["m"].text(), line["m"].text()));
        // Relative to now, so zero or negative.
        line.set("t", timeOf(line) - _office.now);
        list.push(line);
    });
    return { { "d", last }, { "list", list } };
}

int Chat::countUnread() const
{
    int count = 0;
    const int read = lastRead(std::to_string(_office.club->teamId));
    // The reader's own lines don't count, and the mark stays where it is.
    forEachShown(
        [&](int number, const Value& line) { count += number > read && line["id"] != Value(_office.club->teamId); });
    return count;
}

}
