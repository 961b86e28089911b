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

Ref<PaymentItem> PaymentItem::clone() const
{
    auto copy = make<PaymentItem>();
    for (const auto& field : fields().all())
        if (field.get)
            copy->set(field.name, field.get(*this));
    copy->loadedByStore = loadedByStore;
    return copy;
}

const Fields& PaymentItem::fields() const
{
    static const Fields fields {
        { "id", &PaymentItem::id },
        { "price", &PaymentItem::price },
        { "priceInCurrency", &PaymentItem::priceInCurrency },
        { "priceCurrencyCode", &PaymentItem::priceCurrencyCode },
        { "quantity", &PaymentItem::quantity },
        { "bonus", &PaymentItem::bonus },
        { "bonusHH", &PaymentItem::bonusHH },
        { "uses", &PaymentItem::uses },
        { "unique", &PaymentItem::setUnique },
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
        { "trackingPrice", &PaymentItem::trackingPrice },
        { "trackingIsoCurrencyCode", &PaymentItem::trackingIsoCurrencyCode },
    };
    return fields;
}

}
