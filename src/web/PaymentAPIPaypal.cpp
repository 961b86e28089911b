#include "web/PaymentAPIPaypal.h"

#include "core/StringUtils.h"
#include "runtime/Form.h"
#include "services/ExternalAPI.h"
#include "services/device/DeviceAPI.h"

namespace web {

Promise<Ref<Payment>> PaymentAPIPaypal::purchase(
    const std::string& serverId, const std::string& memberId, const std::string& itemId, const std::string& option)
{
    auto query = Value::record({ { "serverId", serverId }, { "memberId", memberId }, { "provider", "pp2" },
        { "p", "paypal2" }, { "item", itemId } });
    if (!option.empty())
        query.set("option", option);
    external()->device->system().openAddress(
        StringUtils::addParametersToUrl(makerUrl() + "/payment2/go.php", query, encodeUri));
    return resolvedWith(make<Payment>());
}

}
