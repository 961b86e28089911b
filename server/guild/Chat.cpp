/*
 * Keeps one chat room per guild as a list of lines sorted by the time at which they appear. A line
 * can be dated ahead: it is stored at once, but forEachShown() stops before it until its time has
 * come. Gifts of heals are lines of the same list, and takeHeals() finds the new ones by comparing
 * line numbers with the last number taken. `dropped` keeps these numbers stable when old lines
 * make room. The Guild belongs to the caller, and countHeal() changes and saves that very object.
 */
#include "server/guild/Chat.h"

#include "core/Lang.h"
#include "runtime/Json.h"
#include "runtime/Numbers.h"
#include "server/club/Dice.h"
#include "server/office/Office.h"
#include "server/store/Store.h"

#include <algorithm>

namespace server {

using core::WRITTEN;

constexpr auto KIND = "chat", READ = "chatRead";
constexpr std::size_t KEPT = 200;
constexpr int FIRST_LINES = 6;
// Number of texts for lines and answers by clubs that nobody plays. Their lines store the key of a text, so that each
// reader sees it in his language.
constexpr int OTHERS_LINES = 10, OTHERS_ANSWERS = 5;

const Fields& ChatLine::fields() const
{
    static const Fields fields {
        { "id", &ChatLine::teamId, WRITTEN },
        { "type", &ChatLine::type, WRITTEN },
        { "m", &ChatLine::text, WRITTEN },
        { "t", &ChatLine::time, WRITTEN },
    };
    return fields;
}

const Fields& ChatRoom::fields() const
{
    static const Fields fields {
        { "list", &ChatRoom::lines, WRITTEN },
        { "dropped", &ChatRoom::dropped, WRITTEN },
        { "owed", &ChatRoom::owedHeals, WRITTEN },
        { "taken", &ChatRoom::takenHeals, WRITTEN },
        { "next", &ChatRoom::nextTime, WRITTEN },
        { "line", &ChatRoom::lastText, WRITTEN },
    };
    return fields;
}

// Returns the club that a line gives a heal to; empty for other lines.
static std::string receiverOf(const ChatLine& line) { return line.type == Chat::HEALS ? line.text : ""; }

Chat::Chat(Office& office, Guild& guild)
    : Desk(office)
    , _guild(guild)
    , _room(office.store().read<ChatRoom>(KIND, guild.guildId))
{
    if (_room)
        return;
    _room = make<ChatRoom>();
    // Dates the first lines back over about two hours. With gaps of 10 to 30 minutes, the sixth
    // falls 50 to 150 minutes after this start, so it may still lie up to 30 minutes ahead.
    _room->nextTime = office.now - FIRST_LINES * 20 * Time::MINUTE;
    for (int line = 0; line < FIRST_LINES; ++line)
        talk();
}

void Chat::save() { _office.store().save(KIND, _guild.guildId, *_room); }

void Chat::add(int teamId, std::string_view type, std::string text, double time)
{
    const auto line = make<ChatLine>();
    line->teamId = teamId;
    line->type = type;
    line->text = std::move(text);
    line->time = time;
    auto& lines = _room->lines;
    // upper_bound() puts the line behind those of the same time, so lines of the same moment keep
    // their order.
    lines.insert(std::ranges::upper_bound(lines, time, {}, &ChatLine::time), line);
    if (lines.size() > KEPT) {
        // Raised first, `dropped` is the number of the front line, which is about to go: 41 after
        // 40 dropped lines. If that line gives a heal and its receiver has only taken heals up to
        // number 38, the heal moves to owedHeals.
        ++_room->dropped;
        if (const auto receiver = receiverOf(*lines.front()); !receiver.empty() && _room->dropped > lastTaken(receiver))
            _room->owedHeals.set(receiver, whole(_room->owedHeals[receiver]) + 1);
        lines.erase(lines.begin());
    }
    save();
}

void Chat::removePendingTitle(int teamId)
{
    // Takes only lines that haven't appeared, so the numbers of those already shown don't change.
    std::erase_if(_room->lines,
        [&](const auto& line) { return line->time > _office.now && line->type == RIGHT && line->teamId == teamId; });
    save();
}

const GuildMember* Chat::pickOther(Dice& dice) const
{
    std::vector<const GuildMember*> others;
    for (const auto& member : _guild.members)
        if (!_office.isPlayed(member->teamId))
            others.push_back(member.get());
    return others.empty() ? nullptr : dice.pick(others);
}

void Chat::talk()
{
    // The line gets the time that was due. nextTime moves on even when there is no speaker.
    const double time = _room->nextTime;
    Dice dice(_office.count("lines"));
    _room->nextTime = time + dice.between(10, 30) * Time::MINUTE;
    const auto* const speaker = pickOther(dice);
    if (!speaker)
        return save();
    const bool asks = dice.number(4) == 0; // for heals
    if (asks)
        return add(speaker->teamId, HEALS, "", time);
    // Skips the texts that were used last.
    _room->lastText = (_room->lastText + 1 + dice.number(3)) % OTHERS_LINES;
    // The number moves on by 1 to 3 places: from 9, a roll of 1 leads to (9 + 1 + 1) % 10 = 1. The
    // keys count from 1, hence "others.chat.2".
    add(speaker->teamId, "", "others.chat." + std::to_string(_room->lastText + 1), time);
}

void Chat::write(std::string text)
{
    add(_office.club->teamId, "", std::move(text), _office.now);
    Dice dice(_office.count("lines"));
    if (const auto* const other = pickOther(dice))
        add(other->teamId, "", "others.answer." + std::to_string(1 + dice.number(OTHERS_ANSWERS)),
            _office.now + dice.between(8, 40) * Time::SECOND);
}

void Chat::shareMatch(const Fixture& match)
{
    const auto describeSide = [&](int teamId, int score) {
        return Value::record(
            { { "teamId", teamId }, { "name", _office.describeBriefly(teamId)["name"] }, { "score", score } });
    };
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
    // Several clubs give one heal each, one after the other.
    Dice dice(_office.count("lines"));
    // Rolls 3 to 7 times. A club drawn again is skipped without another roll, so there may be
    // fewer helpers.
    std::vector<int> helpers;
    for (int left = 3 + dice.number(5); left > 0; --left)
        if (const auto* const other = pickOther(dice); other && !std::ranges::count(helpers, other->teamId)) {
            helpers.push_back(other->teamId);
            // The first gift comes after 10 to 30 seconds, the second after 20 to 60. These spans
            // overlap, and add() sorts the lines.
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
    // Replays the chat: a request by the club opens the collection and restarts the count. A heal
    // from the manager closes it, and so does the one that reaches guildMaxHeals: if that were 5,
    // the fifth heal would give 5 < 5, which is false. It then stays closed until the club asks
    // again.
    bool isOpen = false;
    int given = 0;
    forEachShown([&](int, const ChatLine& line) {
        if (line.type != HEALS)
            return;
        if (line.text.empty() && line.teamId == teamId) {
            isOpen = teamId != own;
            given = 0;
        } else if (line.text == receiver) {
            isOpen = isOpen && line.teamId != own && ++given < _office.rules.data("guildMaxHeals");
        }
    });
    if (!isOpen)
        throw Refusal("guild.healsEnough");
    // Pays before the line is added, so that a manager without heals is refused with nothing
    // written.
    _office.payHeals(1);
    add(own, HEALS, receiver, _office.now);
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

// Numbers the lines in the order in which they appear, so that a new line always has a higher number than those already
// read.
template <class F> int Chat::forEachShown(F call) const
{
    int number = _room->dropped;
    for (const auto& line : _room->lines) {
        if (line->time > _office.now)
            break;
        call(++number, *line);
    }
    return number;
}

std::string Chat::readKey(const std::string& teamId) const { return std::to_string(_guild.guildId) + "/" + teamId; }

int Chat::lastRead(const std::string& teamId) const { return whole(_office.store().load(READ, readKey(teamId))); }

// Older servers gave the heals only to clubs that read the chat, and didn't store this number.
int Chat::lastTaken(const std::string& teamId) const
{
    // Reading implies taking, as linesAfter() takes the heals before read() stores its number.
    return std::max(lastRead(teamId), whole(_room->takenHeals[teamId]));
}

int Chat::takeHeals(int teamId)
{
    const auto receiver = std::to_string(teamId);
    const int former = lastTaken(receiver);
    int heals = whole(_room->owedHeals[receiver]);
    const int last = forEachShown([&](int number, const ChatLine& line) {
        if (number <= former || receiverOf(line) != receiver)
            return;
        ++heals;
        // A manager's gift was already counted in giveHeal(). That of an unplayed club was only
        // dated ahead, so it is counted when it is taken.
        if (!_office.isPlayed(line.teamId))
            countHeal(line.teamId, teamId);
    });
    // Clears the owed heals and moves the number up together, so that a second call at the same
    // moment returns 0.
    if (heals > 0) {
        _room->owedHeals.remove(receiver);
        _room->takenHeals.set(receiver, last);
        save();
    }
    return heals;
}

Value Chat::linesAfter(double since)
{
    if (_room->nextTime <= _office.now) {
        // However long nobody looked, only one line is added, dated now. With its old date it
        // could land among lines already read and shift their numbers.
        _room->nextTime = _office.now;
        talk();
    }
    Value list = Value::list();
    _office.club->heals += takeHeals(_office.club->teamId);
    const auto& texts = _office.texts();
    const int last = forEachShown([&](int number, const ChatLine& line) {
        if (number <= since)
            return;
        Value json = line.toJSON();
        json.set("n", _office.describeBriefly(line.teamId)["name"]);
        json.set("m", texts.st(line.text, line.text));
        // Time relative to now, zero or negative: -300000 for a line that is five minutes old.
        json.set("t", line.time - _office.now);
        list.push(json);
    });
    return { { "d", last }, { "list", list } };
}

Value Chat::read(double since)
{
    const Value lines = linesAfter(since);
    _office.store().save(READ, readKey(std::to_string(_office.club->teamId)), lines["d"]);
    return lines;
}

int Chat::countUnread() const
{
    int count = 0;
    const int read = lastRead(std::to_string(_office.club->teamId));
    // Unlike linesAfter(), this takes no heals and adds no lines.
    forEachShown(
        [&](int number, const ChatLine& line) { count += number > read && line.teamId != _office.club->teamId; });
    return count;
}

}
