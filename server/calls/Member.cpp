#include "server/Call.h"
#include "server/Host.h"
#include "server/Store.h"

namespace server {

// Without a known account it makes a new one.
static Value connect(Session& session, const Value& fields)
{
    const std::string id(fields["memberId"].text());
    auto member = id.empty() ? Value() : session.store.load("member", id);
    if (!id.empty() && (member.isUndefined() || member["c"] != fields["c"]))
        throw Refusal("connect.badLogin");
    if (member.isUndefined()) {
        member = Value::record({ { "memberId", Host::secret() }, { "c", Host::secret() } });
        session.store.save("member", member["memberId"].text(), member);
    }
    member.set("sid", session.host.openSession(std::string(member["memberId"].text())));
    return member;
}

std::span<const Call> memberCalls()
{
    static const Call CALLS[] {
        { "POST", "/connect", connect, Call::Anybody },
    };
    return CALLS;
}

}
