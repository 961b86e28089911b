#pragma once

#include "runtime/Ref.h"
#include "services/Forward.h"

namespace services {

// The one way from the game to everything outside it. A build puts its own services in place of the ones that stand
// here at first: `external->network = make<NetworkAPIAndroid>();`. Each boot makes a new hub.
class ExternalAPI : public Object {
public:
    explicit ExternalAPI(Ref<System> system);

    // A place for one service, which learns there whose it is.
    template <class Service> class Slot {
    public:
        explicit Slot(ExternalAPI& hub)
            : _hub(hub)
        {
        }
        Slot(const Slot&) = delete;

        Slot& operator=(const Ref<Service>& service)
        {
            if (service)
                service->setExternal(&_hub);
            // The device's listeners must not hear of two devices.
            if constexpr (std::same_as<Service, DeviceAPI>)
                if (_service && _service != service)
                    _service->dispose();
            _service = service;
            return *this;
        }
        Service* operator->() const { return _service.get(); }
        Service& operator*() const { return *_service; }
        explicit operator bool() const { return bool(_service); }
        operator const Ref<Service>&() const { return _service; }

    private:
        ExternalAPI& _hub;
        Ref<Service> _service;
    };

    Slot<DeviceAPI> device { *this };
    Slot<NetworkAPI> network { *this };
    Slot<PaymentAPI> payment { *this };
    Slot<PushAPI> push { *this };
    Slot<ConfigAPI> config { *this }; // empty at first
    Slot<AnalyticsAPI> analytics { *this };
    Slot<AdsAPI> ads { *this };
    Slot<BannersAPI> banners { *this }; // empty at first
    Slot<OfferWallAPI> offerwall { *this };
    Slot<VideosAPI> videos { *this };
    Slot<AppleSignInAPI> appleSignIn { *this };
    Slot<FacebookAPI> facebook { *this };
    Slot<TwitterAPI> twitter { *this };
    Slot<GameCenterAPI> gamecenter { *this };
    Slot<RatingAPI> rating { *this }; // empty at first
    Slot<PrivacyAPI> privacy { *this };
    Slot<ShareAPI> share { *this };
    Slot<ErrorAPI> error { *this };

protected:
    void construct() override;
    void onDispose() override;

private:
    Ref<System> _system;
};

}
