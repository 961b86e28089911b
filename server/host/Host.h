#pragma once

#include "core/Lang.h"
#include "server/club/Rules.h"
#include "server/host/Call.h"
#include "server/host/StaticFiles.h"
#include "server/host/Trouble.h"
#include "server/host/Web.h"
#include "server/store/Store.h"

namespace server {

// The game server, which also serves the files of the game, on the loopback address. It runs on the loop of the thread
// that creates it.
//
//     /rest/...              calls of the game, with the verb in "method" and the session in "sid"
//     /rest/action/payment   receipts for purchases in a store
//     /graph/...             the built-in social network, only with `hasOnePlayer`; see Graph
//     /config/...            the configuration, and in versions_light.json the versions of all files
//     /assets/...            files, by name with or without a version
//     /tou.php ...           pages of the web site
class Host {
public:
    struct Settings {
        Folder files; // has config/, assets/ and pages/
        std::filesystem::path database = ":memory:";
        int port = 0; // 0 chooses a free one
        // Credits purchases without checking that they were paid. Otherwise, all receipts are refused.
        bool sellsForNothing = false;
        // Set this if only one manager plays. The server then answers nobody who doesn't know its whole address, except
        // with the pages of the web site. The manager's accounts elsewhere need no proof, and he may see where his
        // clubs are stored.
        bool hasOnePlayer = false;
        // Called with news about the clubs' file, for whoever runs the server.
        Store::Notify notify {};
    };
    explicit Host(Settings settings);

    // Starts with http:// and has no slash at the end. With `hasOnePlayer` it ends in a secret: show it to nobody.
    const std::string& address() const { return _address; }
    // The address without the secret, for the pages of the web site.
    const std::string& site() const { return _site; }

    // Replaces whole top-level fields of config.json, at any time. The server itself still uses the `maxLengths` of the
    // file.
    Value config;
    // Called for each club that a manager has just founded, so that tests and pictures can give it more.
    std::function<void(Office&)> world;

    // Adds calls, or replaces those with the same verb and path. A replacement without fields keeps the former ones.
    void add(std::span<const Call> calls);
    // By verb and path, such as "POST /teams/heals".
    const std::map<std::string, Call, std::less<>>& calls() const { return _calls; }
    // Makes a call at once, as the game of that member would. The id is empty before he has logged in. Throws a Refusal
    // when the rules say no. The member's devices keep what they have loaded, unless you then call endSessions().
    Value callAs(const std::string& memberId, const std::string& call, const Value& fields = {});
    // Starts a session for a member, and returns its id. `continued` is the id of a former session of the member, which
    // ends. The new session knows the last answer of that one, since a call may have been under way.
    std::string openSession(std::string memberId, std::string_view continued = {});
    // Returns a random id that nobody can guess.
    static std::string secret();

    const Rules& rules() const { return _rules; }
    // Returns the texts of the game in a language, or in English when that is missing.
    const core::Lang& texts(std::string_view language);
    bool hasOnePlayer() const { return _settings.hasOnePlayer; }
    // Returns the time for the clubs. It never goes back, whatever happens to the clock of the device.
    double now();
    Store& store() { return _store; }

    // Troubles on demand, for tests.
    void cause(Trouble trouble) { _troubles.push_back(std::move(trouble)); }
    void endTroubles();
    void endSessions();
    void goDown();
    void goUp();

private:
    // The last call of a session. If it may have changed something, its answer is stored, and a call that is repeated
    // with the same number gets that answer again and changes nothing.
    struct Answered {
        double call = 0;
        bool isStored = false;
        std::optional<Refusal> refusal {};
    };
    struct KnownSession {
        Session session;
        long since; // number of the last session that was opened when this one was opened or, later, ended
        int era; // Store::era() when it was opened
        bool ended = false;
        bool used = false; // whether a call was made in it
        Answered last {};
    };

    // True for a request from another web site, or to a host name that isn't ours.
    bool isStranger(const Asked& asked) const;
    void receive(Asked asked, Web::Reply reply);
    std::optional<Trouble> troubleFor(std::string_view path);
    Answer answer(const Asked& asked, const Trouble& trouble);
    Answer answerPayment(const Asked& asked, const Trouble& trouble);
    Answer answerGraph(const Asked& asked, const Trouble& trouble);
    Answer answerCall(std::string_view path, const Value& fields, const Trouble& trouble);
    Value run(const Call& call, const Value& fields);
    Value runOnce(const Call& call, KnownSession& known, const Value& fields);
    // Ends the member's other sessions, so that his other devices log in again and load what this one has changed. A
    // device that has just logged in, and made no call since, loads everything anyway, and its first call goes through.
    void endOthers(const KnownSession& changing);
    void end(KnownSession& known) const; // it can still be continued for a while
    Refusal refusalOf(const StorageError& error) const;
    void copyHourly();
    void removeUnreached(); // removes records that no call can reach any more
    Answer answerFile(std::string_view name);
    Value versions() const;
    Value settings() const; // config.json with the overrides
    Value tables() const; // the data of the rules

    Loop& _loop;
    const Settings _settings;
    StaticFiles _files;
    Rules _rules;
    Store _store;
    std::string _address;
    std::string _site;
    const std::string _key; // what each path begins with, except those of pages; may be empty
    int _port;
    double _told = 0; // the last result of now()
    Millis _toldAt { 0 }; // when that was, by Clock::elapsed()
    double _started; // time of the start, later than that of any former start
    Value _lengths; // longest inputs, by name
    std::map<std::string, core::Lang, std::less<>> _texts;
    std::map<std::string, Call, std::less<>> _calls;
    std::map<std::string, KnownSession, std::less<>> _sessions;
    long _opened = 0; // number of sessions opened since the start
    std::vector<Trouble> _troubles;
    Scope _life;
    // Replies that are sent late, and those that are never sent: see Trouble.
    Scope _late;
    std::vector<std::pair<Web::Reply, std::shared_ptr<void>>> _never;
    std::unique_ptr<Web> _web;
};

}
