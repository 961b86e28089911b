#pragma once

#include "runtime/Form.h"
#include "runtime/Json.h"
#include "server/host/Web.h"
#include "services/facebook/FacebookAPIAndroid.h"

#include <map>
#include <set>

namespace services {

// The server of the social network. Replies to each path as `replies` says, and refuses all other paths.
struct SocialGraph {
    void receive(const server::Asked& request, const server::Web::Reply& reply)
    {
        auto fields = readForm(request.query);
        tokens.insert(fields["access_token"].toText());
        fields.remove("access_token");
        asked += request.path + (fields.size() ? "?" + writeForm(fields) : "") + ";";
        const auto found = replies.find(request.path);
        reply(found == replies.end() ? server::Answer { .status = 400 }
                                     : server::Answer { .body = writeJson(found->second) });
    }
    // Returns the paths and fields of all requests since the last call.
    std::string heard() { return std::exchange(asked, ""); }

    std::map<std::string, Value> replies;
    std::set<std::string> tokens; // the access tokens of all requests
    std::string asked;
    server::Web web { 0,
        [this](const server::Asked& request, const server::Web::Reply& reply) { receive(request, reply); } };
    std::string address = "http://127.0.0.1:" + std::to_string(web.port());
};

// The social network's app on the device. Agrees to everything at once unless `refuses` is set.
struct SocialExtension : FacebookExtension {
    bool isSupported() const override { return true; }
    bool isLoggedIn() const override { return !current.text.empty(); }
    Token token() const override { return current; }
    Promise<> login(std::vector<std::string> permissions) override
    {
        shown += "login " + textOf(permissions) + ";";
        if (refuses)
            return rejectedWith("dialog failed");
        current = next;
        return resolvedWith();
    }
    void logout() override { current = {}; }
    Promise<> showRequest(std::vector<std::string> recipients, std::string message, std::string objectId) override
    {
        shown += "request " + std::to_string(recipients.size()) + " " + message + " " + objectId + ";";
        return refuses ? Promise<>(rejectedWith("dialog failed")) : resolvedWith();
    }
    bool canShare() const override { return true; }
    Promise<std::string> share(std::string url, std::string ref, std::vector<std::string> people) override
    {
        shown += "share " + url + " " + ref + " " + textOf(people) + ";";
        return resolvedWith(std::string("post"));
    }
    // Returns all dialogs that were shown since the last call.
    std::string heard() { return std::exchange(shown, ""); }

    // What the next login gives.
    Token next { .text = "t0ken", .userId = "7", .permissions = { "email" } };
    Token current;
    bool refuses = false; // logins and requests to friends fail
    std::string shown;
};

}
