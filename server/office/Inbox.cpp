/*
 * Stores a team's letters as one list, in the order of sending, and saves it whole after a change.
 * A letter may carry a later creationTime; hasCome() hides it from read() and countUnread() until
 * then.
 */
#include "server/office/Inbox.h"

#include <algorithm>

namespace server {

constexpr auto KIND = "inbox";
constexpr std::size_t KEPT = 50;

static bool hasCome(const Value& letter, double now) { return letter["creationTime"].number(0) <= now; }

void Inbox::send(std::string_view type, Value data, double deliveryTime)
{
    Value list = _store.load(KIND, _teamId);
    list.push({ { "type", type }, { "read", false }, { "data", std::move(data) }, { "creationTime", deliveryTime } });
    // Each call adds one letter, so dropping one is enough to get back to 50.
    if (list.size() > KEPT) {
        // Drops the oldest letter that was read, or the oldest one if none was.
        std::vector<Value> letters(list.items().begin(), list.items().end());
        const auto old = std::ranges::find_if(letters, [](const Value& letter) { return letter["read"].flag(); });
        letters.erase(old == letters.end() ? letters.begin() : old);
        list = std::move(letters);
    }
    _store.save(KIND, _teamId, list);
}

void Inbox::withdraw(std::string_view type, double since)
{
    Value kept = Value::list();
    // Letters dated exactly since are removed too, read or not. The list is declared in the loop's
    // head so that it lives as long as its items are used.
    for (const Value list = _store.load(KIND, _teamId); const Value& letter : list.items())
        if (letter["type"].text() != type || letter["creationTime"].number(0) < since)
            kept.push(letter);
    _store.save(KIND, _teamId, kept);
}

int Inbox::countUnread(double now) const
{
    const Value list = _store.load(KIND, _teamId);
    return int(std::ranges::count_if(
        list.items(), [now](const Value& letter) { return hasCome(letter, now) && !letter["read"].flag(); }));
}

Value Inbox::read(double now)
{
    const Value list = _store.load(KIND, _teamId);
    Value shown = Value::list(), kept = Value::list();
    for (Value letter : list.items()) {
        if (hasCome(letter, now)) {
            shown.push(letter);
            // Set after the push, since marking the letter first would show it as read. Letters
            // still to come keep their flag, and count as unread later.
            letter.set("read", true);
        }
        kept.push(letter);
    }
    _store.save(KIND, _teamId, kept);
    return shown;
}

}
