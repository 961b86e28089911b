#pragma once

#include "runtime/Ref.h"
#include "services/Forward.h"

namespace services {

// All services outside the game: the device, network, payment, ads and so on. Most start as a base class that supports
// nothing; a build assigns its own variants: `external->network = make<NetworkAPIAndroid>();`. Each boot makes a new
// hub.
class ExternalAPI : public Object {
public:
    explicit ExternalAPI(Ref<System> system);

    // Holds one service and gives it a pointer to this hub.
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
            // The former device still listens to the system, so its events would arrive twice.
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
    Slot<ConfigAPI> config { *this }; // empty until a build assigns one
    Slot<AnalyticsAPI> analytics { *this };
    Slot<AdsAPI> ads { *this };
    Slot<BannersAPI> banners { *this }; // empty until a build assigns one
    Slot<OfferWallAPI> offerwall { *this };
    Slot<VideosAPI> videos { *this };
    Slot<AppleSignInAPI> appleSignIn { *this };
    Slot<FacebookAPI> facebook { *this };
    Slot<TwitterAPI> twitter { *this };
    Slot<GameCenterAPI> gamecenter { *this };
    Slot<RatingAPI> rating { *this }; // empty until a build assigns one
    Slot<PrivacyAPI> privacy { *this };
    Slot<ShareAPI> share { *this };
    Slot<ErrorAPI> error { *this };

    // Whether buttons that may open a window act inside the event of a click, as a web page demands.
    bool secureClicksEnabled = false;

protected:
    void construct() override;
    void onDispose() override;

private:
    Ref<System> _system;
};

}
