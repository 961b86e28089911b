/*
 * Carries a tester's settings over one restart through a store on the device. setForNextBoot()
 * writes single values; read() applies them to an object that has the defaults and empties the
 * store, so that they hold for one start. The names in fields() link these steps, because a value
 * is stored, read and compared under the same name.
 */
#include "framework/MiniGameTesting.h"

#include "core/Fields.h"
#include "core/LocalData.h"

namespace framework {

constexpr auto STORE = "MiniGameTesting";

Ref<MiniGameTesting> MiniGameTesting::read()
{
    const auto testing = make<MiniGameTesting>();
    const auto store = make<LocalData>(STORE);
    if (store->data().size()) {
        testing->fromJSON(store->data(), {});
        store->clear();
    }
    return testing;
}

void MiniGameTesting::setForNextBoot(std::string_view name, const Value& value)
{
    // The store opens with what it already holds, so several values can be set one after another
    // for the same boot.
    const auto store = make<LocalData>(STORE);
    store->data().set(name, value);
    store->saveNow();
}

std::vector<std::string> MiniGameTesting::getUnsafeValues() const
{
    // A fresh object has the defaults, so a value that was set to its default doesn't count as
    // changed.
    const auto usual = make<MiniGameTesting>();
    std::vector<std::string> unsafe;
    for (const auto* name : { "assetsDefinition", "loginC", "memberLanguage", "adsTesting", "adsShowOnStart",
             "adsOverrideConfig", "pushTesting", "deeplink", "paymentsSimulated" })
        if (get(name) != usual->get(name))
            unsafe.emplace_back(name);
    return unsafe;
}

const Fields& MiniGameTesting::fields() const
{
    // Built at the first call and shared by all objects, since it holds pointers to members and no
    // values. Renaming an entry also needs the new name in getUnsafeValues() and in calls of
    // setForNextBoot().
    static const Fields fields {
        { "loginC", &MiniGameTesting::loginC },
        { "memberLanguage", &MiniGameTesting::memberLanguage },
        { "assetsDefinition", &MiniGameTesting::assetsDefinition },
        { "deeplink", &MiniGameTesting::deeplink },
        { "adsTesting", &MiniGameTesting::adsTesting },
        { "adsShowOnStart", &MiniGameTesting::adsShowOnStart },
        { "adsOverrideConfig", &MiniGameTesting::adsOverrideConfig },
        { "adsIsPayer", &MiniGameTesting::adsIsPayer },
        { "adsCountry", &MiniGameTesting::adsCountry },
        { "adsRegistrationTime", &MiniGameTesting::adsRegistrationTime },
        { "adsConfig", &MiniGameTesting::adsConfig },
        { "pushTesting", &MiniGameTesting::pushTesting },
        { "pushDelay", &MiniGameTesting::pushDelay },
        { "paymentsSimulated", &MiniGameTesting::paymentsSimulated },
        { "paymentsUseSimulatedItems", &MiniGameTesting::paymentsUseSimulatedItems },
        { "paymentsSimulatedItems", &MiniGameTesting::paymentsSimulatedItems },
    };
    return fields;
}

Value MiniGameTesting::simulatedItems()
{
    struct Item {
        const char* id;
        int quantity;
        int bonus;
        const char* price;
    };
    // The prices differ in form, with a sign in front, a sign behind or a currency code, so code
    // that shows them meets each of these.
    constexpr Item ITEMS[] {
        { "mapple_0.99usd", 10, 0, "$0.99" },
        { "mapple_4.99usd", 50, 5, "$4.99" },
        { "mapple_9.99usd", 100, 20, "9.99€" },
        { "mapple_19.99usd", 200, 50, "19.99EUR" },
        { "mapple_49.99usd", 500, 150, "£49.99" },
        { "mapple_99.99usd", 1000, 500, "$99.99" },
    };
    auto items = Value::list();
    for (const auto& item : ITEMS)
        items.push(Value::record(
            { { "id", item.id }, { "quantity", item.quantity }, { "bonus", item.bonus }, { "price", item.price } }));
    return items;
}

}
