/*
 * Fills, copies and prices an item for sale. One table lists the fields that can be set by name,
 * and clone() walks the same table, so a readable field added there is copied, too. Both price
 * methods find the number through numberIn(), one to compute with it, the other to replace it
 * within the text.
 */
#include "services/payment/PaymentItem.h"

#include "core/LangUtils.h"
#include "runtime/Numbers.h"

#include <algorithm>
#include <cmath>

namespace services {

void PaymentItem::setTime(double left)
{
    // time() gives NaN for an item without a countdown, and clone() passes that on. Returning here
    // keeps the copy without a countdown as well.
    if (std::isnan(left))
        return;
    if (!timeListener)
        timeListener = make<TimeListener>();
    timeListener->setMilliseconds(left);
}

// Returns the first number in a price, with its sign before or after it: "1 234,50" in "1 234,50 €".
static std::string_view numberIn(std::string_view price)
{
    constexpr auto DIGITS = "0123456789";
    // Some stores group digits with spaces at which no line breaks, or with a curved apostrophe.
    constexpr std::string_view SEPARATORS[] = { "", ".", ",", "'", " ", "\u00A0", "\u202F", "\u2019" };
    auto start = price.find_first_of(DIGITS);
    if (start == price.npos)
        return {};
    auto end = start;
    // Each round adds one group of digits. In the first, `next` equals `end`, which the empty
    // separator lets through. "3 - 5" ends after the 3, because " - " is not a single separator.
    for (auto next = start; next != price.npos; next = price.find_first_of(DIGITS, end)) {
        if (std::ranges::find(SEPARATORS, price.substr(end, next - end)) == std::end(SEPARATORS))
            break;
        end = std::min(price.find_first_not_of(DIGITS, next), price.size());
    }
    if (price.substr(end).starts_with('-'))
        ++end;
    if (price.substr(0, start).ends_with('-'))
        --start;
    return price.substr(start, end - start);
}

// Collects the digits alone and puts back at most one decimal point. "1 234,50" gives "123450"
// with `whole` at 4, hence 1234.50; "1,234,567" has three digits after its last comma and stays
// whole.
double PaymentItem::getPriceValue() const
{
    const auto number = numberIn(price);
    std::string digits;
    auto whole = number.npos; // how many digits stand before the last point or comma
    for (const char letter : number) {
        // The cast matters for separators outside ASCII: their bytes can be negative as char,
        // which isdigit() doesn't allow.
        if (std::isdigit(std::uint8_t(letter)))
            digits += letter;
        else if (letter == '.' || letter == ',')
            whole = digits.size();
    }
    // Without a point or comma `whole` is still npos, which insert() would reject. "500" becomes
    // "500." here.
    whole = std::min(whole, digits.size());
    // Three digits after the last point or comma are thousands, as in ¥1,200, but not in 0.250 KWD.
    if (digits.size() - whole != 3 || digits.starts_with('0'))
        digits.insert(whole, ".");
    return parseFloat(digits) * (number.find('-') == number.npos ? 1 : -1);
}

std::string PaymentItem::getPriceWithValue(const Value& value, const Lang& lang) const
{
    const auto number = numberIn(price);
    // An empty result doesn't point into the price, so no position could be computed from it
    // below.
    if (number.empty())
        return price;
    const auto text = value.isNumber() ? LangUtils::rounded(lang, value.number()) : value.toText();
    // The view points into the member, and only a copy is changed, so the view stays valid during
    // the replacement. A minus sign belongs to the number and is replaced with it.
    return std::string(price).replace(number.data() - price.data(), number.size(), text);
}

Ref<PaymentItem> PaymentItem::clone() const
{
    auto copy = make<PaymentItem>();
    // A field that can only be set, such as `unique`, has nothing to copy; `uses` carries its
    // value.
    for (const auto& field : fields().all())
        if (field.get)
            copy->set(field.name, field.get(*this));
    // Not in the table of fields, so it must be copied by hand.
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
        { "bonus", &PaymentItem::bonus, RESET_IF_MISSING },
        { "bonusHH", &PaymentItem::bonusHH },
        { "uses", &PaymentItem::uses },
        { "unique", &PaymentItem::setUnique },
        { "special", &PaymentItem::special, RESET_IF_MISSING },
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
