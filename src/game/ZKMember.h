#pragma once

#include "framework/Member.h"
#include "game/Forward.h"

namespace game {

class ZKMember : public Member {
public:
    // Records with at least an `id`, shown one after another.
    Value news = Value::list();

    const Fields& fields() const override;
};

}
