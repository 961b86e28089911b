/*
 * Connects the rating dialog with the store's extension. show() takes the first way that works:
 * the plain dialog if the extension isn't supported, the store's review window, or the extension's
 * own question.
 */
#include "services/rating/RatingAPIPlayStore.h"

#include "core/Await.h"
#include "core/Program.h"
#include "services/ExternalAPI.h"
#include "services/device/DeviceAPI.h"

namespace services {

void RatingAPIPlayStore::construct()
{
    struct SetUp {
        bool done = false;
        Scope program;
    };
    auto& setUp = Program::current().shared<SetUp>();
    // The flag belongs to the program, not to this object, so further instances don't set up the
    // extension again.
    if (std::exchange(setUp.done, true))
        return;
    _extension->setUp(_appId, _appId.find("air.") != std::string::npos ? "Android" : "iOS");
    // The listener holds its own reference to the extension and ends with the program's scope, so
    // it works on after this object is gone.
    _system->signalInvoked.listen(setUp.program, [extension = _extension] { extension->launched(); });
}

Promise<std::string> RatingAPIPlayStore::show(Texts texts)
{
    if (!_extension->isSupported()) {
        const auto choice = co_await RatingAPI::show(texts);
        if (choice == CHOICE_RATE)
            external()->device->goToStore();
        co_return choice;
    }
    if (_extension->canReview()) {
        _extension->requestReview();
        // The window reports no result, so "later" is stored, which starts the waiting time and
        // counts towards the limit of rejects.
        co_return saveSelectedOption(CHOICE_LATER);
    }
    co_return saveSelectedOption(co_await _extension->ask(texts));
}

}
