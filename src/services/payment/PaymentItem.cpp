#include "services/payment/PaymentItem.h"

#include <cmath>

namespace services {

void PaymentItem::setTime(double left)
{
    if (std::isnan(left))
        return;
    if (!timeListener)
        timeListener = make<TimeListener>();
    timeListener->setMilliseconds(left);
}

const Fields& PaymentItem::fields() const
{
    static const Fields fields {
        { "id", &PaymentItem::id },
        { "price", &PaymentItem::price },
        { "quantity", &PaymentItem::quantity },
        { "bonus", &PaymentItem::bonus },
        { "uses", &PaymentItem::uses },
        { "unique", &PaymentItem::unique, &PaymentItem::setUnique },
        { "special", &PaymentItem::special },
        { "startDate", &PaymentItem::startDate },
        { "endDate", &PaymentItem::endDate },
        { "time", &PaymentItem::time, &PaymentItem::setTime },
        { "packData", &PaymentItem::packData },
        { "packName", &PaymentItem::packName },
        { "tag", &PaymentItem::tag },
        { "image", &PaymentItem::image },
        { "placement", &PaymentItem::placement },
        { "discount", &PaymentItem::discount },
        { "hidden", &PaymentItem::hidden },
    };
    return fields;
}

}
