#pragma once

#include "framework/MiniGameMember.h"
#include "game/Forward.h"

namespace game {

// Tells the manager's accounts apart by their clubs.
class CMember : public MiniGameMember {
public:
    using MiniGameMember::MiniGameMember;

    std::string getAccountDisplay(const Value& account) const override;
    Value getLocalAccount() const override;

protected:
    Ref<Member> createMember() override;
};

}
