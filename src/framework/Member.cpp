#include "framework/Member.h"

#include "core/Fields.h"

namespace framework {

const Fields& Member::fields() const
{
    static const Fields fields {
        { "sid", &Member::sid },
        { "c", &Member::c, WRITTEN },
        { "memberId", &Member::memberId, WRITTEN },
        { "isPayer", &Member::isPayer, WRITTEN },
        { "country", &Member::country, WRITTEN },
        { "registrationTime", &Member::registrationTime, WRITTEN },
        { "language", &Member::language, WRITTEN },
        { "data", &Member::data, WRITTEN },
    };
    return fields;
}

}
