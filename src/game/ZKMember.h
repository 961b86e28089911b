#pragma once

#include "framework/Member.h"
#include "game/Forward.h"

namespace game {

class ZKMember : public Member {
public:
    // Each a record with at least an `id`; they are shown one after another.
    Value news = Value::list();

    const Fields& fields() const override;
};

}
