/*
 * Extends the field table of the base member with "news".
 */
#include "game/ZKMember.h"

namespace game {

const Fields& ZKMember::fields() const
{
    static const Fields fields { Member::fields(), { { "news", &ZKMember::news } } };
    return fields;
}

}
