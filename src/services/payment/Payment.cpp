/*
 * Gives a payment its two outside forms, a record for the analytics and a table that ties names to
 * its members.
 */
#include "services/payment/Payment.h"

namespace services {

Value Payment::trackingData() const
{
    return Value::record(
        { { "amount", amount }, { "type", type }, { "pack", pack }, { "abtest", abtest }, { "rawData", rawData } });
}

const Fields& Payment::fields() const
{
    // Built once and shared by each payment, as it holds pointers to members and no values.
    static const Fields fields {
        { "memberId", &Payment::memberId, WRITTEN },
        { "serverId", &Payment::serverId, WRITTEN },
        { "date", &Payment::date, WRITTEN },
        { "amount", &Payment::amount, WRITTEN },
        { "eurosNET", &Payment::eurosNET, WRITTEN },
        { "eurosTTC", &Payment::eurosTTC, WRITTEN },
        { "type", &Payment::type, WRITTEN },
        { "txn", &Payment::txn }, // stays out of the log
        { "pack", &Payment::pack, WRITTEN },
        { "abtest", &Payment::abtest, WRITTEN },
    };
    return fields;
}

}
