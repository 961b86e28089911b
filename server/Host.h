#pragma once

#include "core/Lang.h"
#include "server/Call.h"
#include "server/Rules.h"
#include "server/StaticFiles.h"
#include "server/Store.h"
#include "server/Trouble.h"
#include "server/Web.h"

namespace server {

// Stands in for the game server and for the host of its files, on the loopback address. It works on the loop and the
// clock of whoever made it.
//
//     /rest/...              the game's calls: a form with the verb in "method" and the session in "sid"
//     /rest/action/payment   receipts of what a store has sold
//     /graph/...             the social network of the one manager, see Graph
//     /config/...            the configuration, with versions_light.json, the versions of all files
//     /assets/...            files, by plain or by versioned names
//     /tou.php ...           the maker's pages for the browser
class Host {
public:
    struct Settings {
        Folder files;
        std::filesystem::path database = ":memory:";
        int port = 0;
        // Purchases that nobody has paid for are credited.
        bool sellsForNothing = false;
        // Nobody but the manager who has started it can call: what he says of his accounts elsewhere needs no proof,
        // and he may know where his clubs lie.
        bool hasOnePlayer = false;
        // Who runs the server hears of what has happened to the clubs' file.
        Store::Tell tell {};
    };
    explicit Host(Settings settings);

    // Without a slash at its end.
    const std::string& address() const { return _address; }

    // Fields of config.json, over those of the file.
    Value config;
    // Gives a new club more than a few free plots, for tests and pictures.
    std::function<void(Office&)> world;

    // A call that stands already is replaced. Its fields stay where the new one names none.
    void add(std::span<const Call> calls);
    // By verb and path, as "POST /teams/heals".
    const std::map<std::string, Call, std::less<>>& calls() const { return _calls; }
    // The id of a new session of that member, which ends the others. It knows the last answer of the one that it
    // continues: a call may have been under way when that one ended.
    std::string openSession(std::string memberId, std::string_view continued = {});
    // An id that nobody guesses.
    static std::string secret();

    const Rules& rules() const { return _rules; }
    const std::string& trial(); // of them, see Contest
    // Of the game; English where it does not speak the language.
    const core::Lang& texts(std::string_view language);
    bool hasOnePlayer() const { return _settings.hasOnePlayer; }
    // Of the clubs. It never runs back, whatever happens to the device's clock.
    double now();
    // What the calls have kept.
    Store& store() { return _store; }

    // On demand, for tests.
    void cause(Trouble trouble) { _troubles.push_back(std::move(trouble)); }
    void endTroubles();
    void endSessions();
    void goDown();
    void goUp();

private:
    // A call that is repeated with its number gets the same answer and changes nothing.
    struct Answered {
        double call = 0;
        Value answer {};
        std::optional<Refusal> refusal {};
    };
    struct Known {
        Session session;
        long opened;
        bool ended = false;
        Answered last {};
    };

    // Another web site sends its name; what it may reach under another name isn't meant for it.
    bool isStranger(const Asked& asked) const;
    void receive(const Asked& asked, Web::Reply reply);
    std::optional<Trouble> meet(std::string_view path);
    Answer answer(const Asked& asked, const Trouble& trouble);
    Answer answerPayment(const Asked& asked, const Trouble& trouble);
    Answer answerGraph(const Asked& asked, const Trouble& trouble);
    Answer answerCall(std::string_view path, const Value& fields, const Trouble& trouble);
    Value run(const Call& call, const Value& fields);
    Value runOnce(const Call& call, Known& known, const Value& fields);
    Refusal refusalOf(const StorageError& error) const;
    void copyHourly();
    void forget();
    Answer answerFile(std::string_view name);
    Value versions() const;
    Value settings() const;
    Value tables() const;

    Loop& _loop;
    const Settings _settings;
    StaticFiles _files;
    Rules _rules;
    std::string _trial;
    Store _store;
    std::string _address;
    int _port;
    double _started;
    Value _lengths; // of what managers write
    std::map<std::string, core::Lang, std::less<>> _texts;
    std::map<std::string, Call, std::less<>> _calls;
    std::map<std::string, Known, std::less<>> _sessions;
    long _opened = 0;
    std::vector<Trouble> _troubles;
    Scope _life;
    // Replies that are late, or never come.
    Scope _late;
    std::vector<std::pair<Web::Reply, std::shared_ptr<void>>> _never;
    std::unique_ptr<Web> _web;
};

}
