#pragma once

#include "core/Model.h"
#include "game/Forward.h"

namespace game {

// A member of a guild. The JSON contains the fields of the club, too.
class GuildTeam : public Model {
public:
    enum Title : unsigned { NEWCOMER, MEMBER, ADMIN, CREATOR };

    unsigned guildTitle = NEWCOMER;
    unsigned healsSent = 0; // since the club joined
    unsigned healsReceived = 0; // since the club joined

    // Null, with a teamId() of 0, once nothing else holds the club.
    Ref<Team> team() const;
    int teamId() const;

    // isAdmin() and isMember() are also true for higher titles.
    bool isCreator() const { return guildTitle == CREATOR; }
    bool isAdmin() const { return guildTitle >= ADMIN; }
    bool isMember() const { return guildTitle >= MEMBER; }
    bool isNewcomer() const { return guildTitle == NEWCOMER; }

    void fromJSON(const Value& json, const ModelProvider& provider) override;
    const Fields& fields() const override;

private:
    WeakRef<Team> _team; // weak, because the club holds its guild
};

}
