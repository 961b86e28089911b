#pragma once

#include "runtime/Value.h"
#include "server/host/Incoming.h"

#include <exception>
#include <functional>
#include <span>
#include <vector>

namespace server {

// The caller of a call, and what the call works with.
struct Session {
    Host& host;
    Store& store;
    double now = 0; // time of the call, in milliseconds since 1970
    std::string memberId {}; // id of the manager's account; empty before he has logged in
};

// One call of the game server. `answer` returns the data of the reply. When the rules of the game say no, it throws a
// Refusal, and whatever it has saved is rolled back.
struct Call {
    std::string_view verb;
    std::string_view path;
    std::function<Value(Session&, const Value& fields)> answer;
    enum { Member, Anybody } caller = Member; // who may make the call: only managers who are logged in, or anybody
    std::vector<Field> fields {}; // `answer` gets only these fields of a request, and those of COMMON
};

// Thrown when the rules of the game don't allow a call. The game shows the text that belongs to `code`.
class Refusal : public std::exception {
public:
    Refusal(std::string code, Value params = {})
        : _code(std::move(code))
        , _params(std::move(params))
    {
    }

    const std::string& code() const { return _code; }
    const Value& params() const { return _params; }
    const char* what() const noexcept override { return _code.c_str(); }

private:
    std::string _code;
    Value _params;
};

// The fields of a request with the receipt for a purchase in a store.
constexpr Field RECEIPT[] { text("key", 200), text("productId", 200), text("receipt", 100'000),
    text("signedData", 100'000), text("signature", 4000), text("purchaseToken", 4000), text("userId", 200),
    text("subProvider") };
// Credits the member named by the form's `key` with what a store has sold to him. Throws a Refusal for a receipt that
// was used before. Receipts are trusted otherwise, since no store can be asked here. `prices` are the items on sale by
// store; `query` and `form` come from the request.
Value verifyPayment(Session& session, const Value& prices, const Value& query, const Value& form);

// Each of these returns the calls of one file in calls/.
std::vector<Call> memberCalls();
std::vector<Call> reportCalls();
std::vector<Call> teamCalls();
std::vector<Call> playerCalls();
std::vector<Call> buildingCalls();
std::vector<Call> marketCalls();
std::vector<Call> guildCalls();
std::vector<Call> warCalls();
std::vector<Call> worldCupCalls();
std::vector<Call> messageCalls();
std::vector<Call> competitionCalls();
std::vector<Call> challengeCalls();
std::vector<Call> tournamentCalls();
std::vector<Call> matchCalls();
std::vector<Call> strategyCalls();

}
