#include "services/payment/Payment.h"

namespace services {

Value Payment::trackingData() const
{
    return Value::record(
        { { "amount", amount }, { "type", type }, { "pack", pack }, { "abtest", abtest }, { "rawData", rawData } });
}

const Fields& Payment::fields() const
{
    static const Fields fields {
        { "memberId", &Payment::memberId },
        { "serverId", &Payment::serverId },
        { "date", &Payment::date },
        { "amount", &Payment::amount },
        { "eurosNET", &Payment::eurosNET },
        { "eurosTTC", &Payment::eurosTTC },
        { "type", &Payment::type },
        { "txn", &Payment::txn },
        { "pack", &Payment::pack },
        { "abtest", &Payment::abtest },
    };
    return fields;
}

}
