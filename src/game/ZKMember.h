#pragma once

#include "framework/Member.h"
#include "game/Forward.h"

namespace game {

class ZKMember : public Member {
public:
    // News of the game: records with at least an `id`, which names the picture. They show one after another.
    Value news = Value::list();

    const Fields& fields() const override;
};

}
