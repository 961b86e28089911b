#pragma once

#include "core/LocalData.h"
#include "framework/Member.h"
#include "framework/MiniGameController.h"

namespace framework {

// Keeps the manager's record here and on the server. What the manager changed and the server has not confirmed survives
// a lost session, a reboot and the end of the program, and goes with the next save.
class MiniGameMember : public MiniGameController {
public:
    using MiniGameController::MiniGameController;

    // Null before initShared().
    Ref<Member> me;

    // Fills the record from this device's copy.
    Promise<> initShared();
    // Fills it with what the server sent.
    void fromJSON(Value json, bool dispatch = true);

    // Sends what changed since the last save. One save is under way at a time, and one more at most waits.
    Promise<> save();
    // Never puts off a save that is due earlier.
    void saveDelayed(Millis delay = 2s);
    // Saves first; gives the free data.
    Promise<Value> reload();
    // Goes with the save that it starts 2 s later; an optional one waits for any.
    void addAction(const std::string& action, Value data = Value::record(), bool optional = false);

    // The device knows nobody then.
    void reset();
    void cleanShared();
    // Starts anew as another member; never settles.
    Promise<> changeAccount(std::string memberId, std::string c);

    // Of another service, by the name of its field. Without an id he is signed out on this device.
    void setAccount(const std::string& service, const std::string& id);

    // "me" is the manager; null for a stranger.
    Ref<FacebookFriend> getFacebookFriend(const std::string& fbId) const;
    // For the choice between two accounts of one manager.
    virtual std::string getAccountDisplay(const Value& account) const;
    virtual Value getRemoteAccount(const Value& json) const;
    virtual Value getLocalAccount() const;

    Promise<> saveTime(std::string name, Millis left = 0ms);
    Promise<> updateTimes();

protected:
    void onDispose() override;

    virtual Ref<Member> createMember() { return make<Member>(); }
    // What saves compare with the server's.
    virtual const Value& getMemberData() const { return me->data; }

private:
    void openShared();
    Promise<> saveLocal();
    void mergeConfig(Value& json);
    void mergeData(Value& json);
    // The patch from what the server confirmed; null when nothing changed.
    Value unsaved() const;
    Promise<> saveRequest();
    Value datedActions() const;
    void forgetActions(std::size_t sent);
    void dropInvalidData(const Failure& refusal);

    // Null while the device is to remember nobody.
    Ref<LocalData> _shared;
    // Ends when the device forgets the member, with the save under way.
    Scope _account;
    std::optional<Promise<>> _saving;
    // The patch under way.
    Value _sent;
    bool _saveWanted = false;
    Handle _actionSave;
    Handle _delayedSave;
    double _delayedDate = 0;
    double _lastAction = 0;
};

}
