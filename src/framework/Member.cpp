/*
 * Holds the account's state and answers questions about it. Named times are stored as dates and
 * turned into remaining milliseconds when read, so they run on without a timer. The questions
 * about packs and items for sale go through the lists at each call and ask every object for its
 * present state, so nothing needs updating when an offer ends. fields() ties names to members, or
 * to a getter and a setter.
 */
#include "framework/Member.h"

#include "core/Lang.h"
#include "core/TimeUtils.h"
#include "framework/Pack.h"
#include "runtime/Text.h"
#include "services/facebook/FacebookFriend.h"
#include "services/payment/PaymentItem.h"

#include <algorithm>

namespace framework {

std::string Member::DEFAULT_LANGUAGE;

std::string Member::firstLanguage() { return DEFAULT_LANGUAGE.empty() ? Lang::deviceLanguage() : DEFAULT_LANGUAGE; }

// The language is fixed here, so a later change of DEFAULT_LANGUAGE affects new members but not
// this one.
Member::Member()
    : language(firstLanguage())
{
}
// Defined here because destroying the lists of Refs needs the complete classes Pack, PaymentItem
// and FacebookFriend, which the header merely declares.
Member::~Member() = default;

double Member::getTime(std::string_view name) const
{
    const auto found = _times.find(name);
    // A time set to 5000 reads 5000 at first, 0 after five seconds and -1000 one second later.
    return found == _times.end() ? -std::numeric_limits<double>::infinity() : found->second - TimeUtils::now();
}

void Member::setTime(const std::string& name, double left) { setTimeDate(name, TimeUtils::now() + left); }

Value Member::times() const
{
    auto times = Value::record();
    for (const auto& [name, date] : _times)
        times.set(name, getTime(name));
    return times;
}

void Member::setTimes(const Value& elapsed)
{
    // An elapsed time of 3000 is stored as a date three seconds ago, so getTime() then gives
    // -3000. Times whose names aren't in the record stay as they are.
    for (const auto& [name, passed] : elapsed.entries())
        setTime(name, -passed.toNumber());
}

bool Member::isGuestUsername() const { return toLower(pseudo).starts_with("guest_"); }

bool Member::hasNewPacks() const
{
    // A new pack that isn't available doesn't count.
    return std::ranges::any_of(packs, [](const auto& pack) { return pack->isAvailable() && pack->isNew; });
}

bool Member::hasAvailablePacks() const
{
    return std::ranges::any_of(packs, [](const auto& pack) { return pack->isAvailable(); });
}

bool Member::hasExpiredPacks() const
{
    return std::ranges::any_of(packs, [](const auto& pack) { return pack->isEnded(); });
}

void Member::clearExpiredPacks()
{
    // Dispatches no signal; telling listeners is left to the caller.
    std::erase_if(packs, [](const auto& pack) { return pack->isEnded(); });
}

std::vector<Ref<Pack>> Member::getPacksByName(std::string_view name, bool asPrefix) const
{
    // Keeps the order of `packs`. As a prefix, "sale" finds both "sale" and "sale_2", and an empty
    // name finds every pack.
    std::vector<Ref<Pack>> found;
    std::ranges::copy_if(packs, std::back_inserter(found),
        [&](const auto& pack) { return asPrefix ? pack->name.starts_with(name) : pack->name == name; });
    return found;
}

Ref<Pack> Member::getPackByName(std::string_view name, bool asPrefix) const
{
    const auto found = getPacksByName(name, asPrefix);
    // Of several matches, the one that comes first in `packs` wins.
    return found.empty() ? nullptr : found.front();
}

Ref<Pack> Member::getPackByPricepoint(std::string_view pricepoint) const
{
    // "4.99" becomes "_4.99usd". The underscore keeps it from matching a product that ends in
    // "_14.99usd".
    const auto part = "_" + std::string(pricepoint) + "usd";
    const auto found = std::ranges::find_if(
        packs, [&](const auto& pack) { return pack->productId.find(part) != std::string::npos; });
    return found == packs.end() ? nullptr : *found;
}

bool Member::hasExpiredIAPs() const
{
    return std::ranges::any_of(iaps, [](const auto& item) { return item->isExpired(); });
}

const Fields& Member::fields() const
{
    // Made at the first call and shared by all members, which works because it holds pointers to
    // members and no values.
    static const Fields fields {
        { "c", &Member::c, WRITTEN },
        { "memberId", &Member::memberId, WRITTEN },
        { "pseudo", &Member::pseudo, WRITTEN },
        { "premium", &Member::premium, &Member::setPremium, WRITTEN },
        { "isPayer", &Member::isPayer, WRITTEN },
        { "country", &Member::country, WRITTEN },
        { "registrationTime", &Member::registrationTime, WRITTEN },
        { "language", &Member::language, WRITTEN },
        { "appleId", &Member::appleId, WRITTEN },
        { "playstoreId", &Member::playstoreId, WRITTEN },
        { "facebookId", &Member::facebookId, WRITTEN },
        { "facebookFriends", &Member::facebookFriends, WRITTEN },
        { "signedOut", &Member::signedOut, WRITTEN },
        { "actions", &Member::actions, WRITTEN },
        { "oldData", &Member::oldData, WRITTEN },
        { "data", &Member::data, WRITTEN },
        { "dataSaveTime", &Member::dataSaveTime },
        { "sid", &Member::sid },
        { "rights", &Member::rights },
        { "source", &Member::source },
        { "connectionTime", &Member::connectionTime },
        { "popups", &Member::popups },
        { "iaps", &Member::iaps },
        { "packs", &Member::packs },
        { "appleSignInId", &Member::appleSignInId },
        { "facebookAuth", &Member::facebookAuth },
        { "times", &Member::times, &Member::setTimes },
    };
    return fields;
}

}
