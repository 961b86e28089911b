/*
 * Keeps a member's unconfirmed messages in one stored record, with the last id used, and repeats
 * them in replies until a pid confirms them.
 */
#include "server/host/Messages.h"

namespace server {

constexpr auto KIND = "messages";

void Messages::send(std::string_view type, Value data)
{
    auto box = _store.load(KIND, _memberId);
    // Stored apart from the list, so that ids go on rising after messages are removed.
    const auto id = box["last"].number(0) + 1;
    box.set("last", id);
    box.at("list").push({ { "id", id }, { "type", type }, { "data", std::move(data) } });
    _store.save(KIND, _memberId, box);
}

void Messages::addTo(Value& reply, const Value& fields)
{
    auto box = _store.load(KIND, _memberId);
    if (!box["list"].size() || !reply.isRecord())
        return;
    const auto received = fields["pid"].toNumber();
    auto waiting = Value::list();
    // Negated so that a pid that is NaN confirms nothing. With ids 3, 4, 5 and pid 4, only 5
    // stays.
    for (const auto& message : box["list"].items())
        if (!(message["id"].number() <= received))
            waiting.push(message);
    if (waiting.size())
        reply.set("polling", waiting);
    if (waiting.size() == box["list"].size())
        return;
    box.set("list", waiting);
    _store.save(KIND, _memberId, box);
}

}
