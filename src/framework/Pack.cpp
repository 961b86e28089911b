/*
 * Lists a pack's fields by name for generic access; the two times go through getters and setters,
 * because they live in timers.
 */
#include "framework/Pack.h"

#include "services/payment/PaymentItem.h"

namespace framework {

const Fields& Pack::fields() const
{
    // Built once and shared by all packs, as it holds member pointers, not values.
    static const Fields fields {
        { "productId", &Pack::productId },
        { "name", &Pack::name },
        { "title", &Pack::title },
        { "theme", &Pack::theme },
        { "price", &Pack::price },
        { "content", &Pack::content },
        { "isNew", &Pack::isNew },
        { "item", &Pack::item },
        { "permanent", &Pack::permanent },
        { "priority", &Pack::priority },
        { "startTime", &Pack::startTime, &Pack::setStartTime },
        { "endTime", &Pack::endTime, &Pack::setEndTime },
    };
    return fields;
}

}
