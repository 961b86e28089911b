#pragma once

#include "framework/MiniGameMember.h"
#include "game/Forward.h"

namespace game {

// Describes each account of the manager by the name and the fans of its club.
class CMember : public MiniGameMember {
public:
    using MiniGameMember::MiniGameMember;

    std::string getAccountDisplay(const Value& account) const override;
    Value getLocalAccount() const override;

protected:
    Ref<Member> createMember() override;
};

}
