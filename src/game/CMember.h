#pragma once

#include "framework/MiniGameMember.h"
#include "game/Forward.h"

namespace game {

class CMember : public MiniGameMember {
public:
    using MiniGameMember::MiniGameMember;

protected:
    Ref<Member> createMember() override;
};

}
