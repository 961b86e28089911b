/*
 * Imitates a billing service whose results arrive by signals, not as return values. Setup,
 * products and consumption are answered from the event loop after the call, while a purchase is
 * answered once the manager has responded to the confirmation.
 */
#include "app/TrialStore.h"

#include "core/Lang.h"
#include "core/LangUtils.h"
#include "core/TimeUtils.h"
#include "framework/MiniGame.h"
#include "framework/Roots.h"
#include "runtime/Numbers.h"
#include "services/device/DeviceAPI.h"

namespace app {

// Real stores answer after the call has returned, and so does this one.
void TrialStore::answerLater(Fn<void()> answer) { Loop::current().after(life(), 0ms, std::move(answer)); }

bool TrialStore::setup(const std::string&)
{
    answerLater([this] { signalReady.dispatch(); });
    return true;
}

void TrialStore::getProducts(const std::vector<std::string>& ids)
{
    if (!_isOpen)
        throw Failure("There is no store.");
    const Lang& lang = Roots::current().running()->lang;
    std::vector<Product> products;
    // For "us.mplay_4.99usd" the text after "_" is "4.99usd", which gives the price 4.99. Without
    // "_", npos + 1 wraps to 0 and the whole id is parsed.
    for (const auto& id : ids) {
        // The id contains the price, as in "us.mplay_4.99usd".
        const double price = parseFloat(id.substr(id.find('_') + 1));
        products.push_back({ id, LangUtils::money(lang, price), price, "USD" });
    }
    // Captures a copy, since the local list is gone when the answer runs.
    answerLater([this, products] { signalProducts.dispatch(products); });
}

void TrialStore::purchase(const std::string& productId)
{
    const Lang& lang = Roots::current().running()->lang;
    // Declining is an answer too: it dispatches the same signal, with the state Cancelled. The
    // time in the receipt tells repeated purchases of one product apart.
    const auto answer = [this, productId](bool isWanted) {
        const auto receipt = productId + " " + toText(TimeUtils::now());
        signalPurchases.dispatch({ { productId, isWanted ? Purchase::Purchased : Purchase::Cancelled, receipt } }, "");
    };
    _device
        ->showConfirm(lang.t("lib.payments.trial"), lang.t("lib.payments.title"), lang.t("lib.general.buy"),
            lang.t("lib.general.cancel"))
        .then(life(), answer);
}

void TrialStore::consume(const std::string&)
{
    answerLater([this] { signalConsumed.dispatch(); });
}

}
