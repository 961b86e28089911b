#pragma once

#include "core/Failure.h"

namespace core {

// A failure with a code and data, such as the address of a file, the underlying failure or the values of its text.
// A code is also the key of the text that explains it. The server sends further codes.
class Err : public Failure {
public:
    explicit Err(std::string_view code, Value data = nullptr)
        : Failure(Kind::Error, code, std::move(data))
    {
    }

    const Value& data() const { return params(); }

    // Returns whether the failure is neither shown nor reported.
    static bool isIgnored(const Failure& failure);
    // Returns whether the failure is shown as a warning instead of an error. So far, no failure is.
    static bool isWarning(const Failure&) { return false; }

    static constexpr auto REBOOTING = "rebooting"; // the game ended while this was under way
    static constexpr auto ABSTRACT = "abstract"; // this platform has no such operation
    static constexpr auto CANCELLED = "cancelled";
    static constexpr auto TIMEOUT = "timeout";
    static constexpr auto UNKNOWN_ERROR = "unknownError";
    static constexpr auto NOT_READY = "notReady";
    static constexpr auto NOT_FOUND = "notFound";
    static constexpr auto INVALID_DATA = "invalidData";

    static constexpr auto NETWORK_NOT_CONNECTED = "network.notConnected";
    static constexpr auto REQUEST_FAILED = "request.failed";
    static constexpr auto REQUEST_NODATA_NOERROR = "request.nodata.noerror";
    static constexpr auto REQUEST_INVALID_DATA = "request.invalidData";
    static constexpr auto REQUEST_EXPIRED = "request.expired"; // the request took too long

    // Codes that tell the client how to go on with its session.
    static constexpr auto FORCE_REBOOT = "force_reboot";
    static constexpr auto SESSION_EXPIRED = "session_expired";
    static constexpr auto SERVER_REBOOTING = "serverIsLoading";
    static constexpr auto CONNECT_BAD_LOGIN = "connect.badLogin";
    static constexpr auto CONNECT_CHANGE_ACCOUNT = "connect.changeAccount";
    static constexpr auto CONNECT_CLEAN_SHARED = "connect.cleanShared";

    static constexpr auto PAYMENT_ITEMS_TIMEOUT = "payment.itemsTimeout";
    static constexpr auto PAYMENT_ITEM_NOT_LOADED = "payment.itemNotLoaded";
    static constexpr auto PAYMENT_INVALID_RECEIPT = "payment.invalidReceipt";
    static constexpr auto PAYMENT_PACK_ALREADY_BOUGHT = "payment.packAlreadyBought";
    static constexpr auto PAYMENT_FAILED = "payment.failed";

    static constexpr auto FACEBOOK_LOGIN_READ_FAILED = "facebook.loginReadFailed";
    static constexpr auto FACEBOOK_LOGIN_PUBLISH_FAILED = "facebook.loginPublishFailed";
    static constexpr auto FACEBOOK_SESSION_REQUIRED = "facebook.required";
    static constexpr auto FACEBOOK_SESSION_EXPIRED = "facebook.sessionExpired";
    static constexpr auto FACEBOOK_APPLICATION_DISABLED = "facebook.applicationDisabled";
    static constexpr auto FACEBOOK_INVALID_APPID = "facebook.invalidAppId";
    static constexpr auto FACEBOOK_OPENGRAPH_DISABLED = "facebook.openGraphDisabled";
    static constexpr auto FACEBOOK_PICTURE_FAILED = "facebook.pictureFailed";

    static constexpr auto GAMECENTER_NOTSUPPORTED = "gamecenter.notSupported";
    static constexpr auto GAMECENTER_NOTCONNECTED = "gamecenter.notConnected";
    static constexpr auto GAMECENTER_ACHIEVEMENT_UNKNOWN = "gamecenter.achievementUnknown";
    static constexpr auto GAMECENTER_LEADERBOARD_UNKNOWN = "gamecenter.leaderboardUnknown";
    static constexpr auto GAMECENTER_REJECTED = "gamecenter.rejected";

    static constexpr auto PUSH_UNSUPPORTED = "push.unsupported";
    static constexpr auto PUSH_REGISTRATION_ERROR = "push.registration.error";
    static constexpr auto PUSH_REGISTRATION_REJECTED = "push.registration.rejected";
    static constexpr auto PUSH_REGISTRATION_NOTOKEN = "push.registration.notoken";
    static constexpr auto PUSH_REGISTRATION_DISABLED = "push.disabled";

    static constexpr auto LOAD_DISPLAY_FAILED = "load.displayFailed";
    static constexpr auto LOAD_CONFIG_LOCAL_FAILED = "load.configLocalFailed";
    static constexpr auto LOAD_CONFIG_FAILED = "load.configFailed";
    static constexpr auto LOAD_CONFIG_INIT_FAILED = "load.configInitFailed";
    static constexpr auto LOAD_LANG_FAILED = "load.langFailed";
    static constexpr auto LOAD_LOGIN_FAILED = "load.loginFailed";
    static constexpr auto LOAD_FILE_FAILED = "load.fileFailed";
    static constexpr auto LOAD_FILE_MISSING = "load.fileMissing";
    static constexpr auto LOAD_FILE_INVALID_DATA = "load.fileInvalidData";
    static constexpr auto LOAD_FILE_TIMEOUT = "load.fileTimeout";
};

}
