#pragma once

#include "runtime/Value.h"
#include "server/Incoming.h"

#include <exception>
#include <functional>
#include <span>
#include <vector>

namespace server {

// Who calls, and what a call works on.
struct Session {
    Host& host;
    Store& store;
    double now = 0; // of the call
    std::string memberId {};
    int watchedMatch = 0; // the last that he has asked for a phase of
};

// One call of the game server, with all that it can be given. What it answers is the reply's data. It throws a Refusal
// when the game's rules say no, and what it saved until then is taken back.
struct Call {
    std::string_view verb;
    std::string_view path;
    std::function<Value(Session&, const Value& fields)> answer;
    enum { Member, Anybody } caller = Member;
    std::vector<Field> fields {};
};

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

// Credits a member what a store has sold him, once for each receipt. No store can be asked here: the receipt counts for
// what it says. The prices are what is sold, by store; the query and the form are those of the request.
constexpr Field RECEIPT[] { text("key", 200), text("productId", 200), text("receipt", 100'000),
    text("signedData", 100'000), text("signature", 4000), text("purchaseToken", 4000), text("userId", 200),
    text("subProvider") };
Value verifyPayment(Session& session, const Value& prices, const Value& query, const Value& form);

// One table for each other file of calls/.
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
