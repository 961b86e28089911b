#pragma once

#include "core/LocalData.h"
#include "framework/Member.h"
#include "framework/MiniGameController.h"

namespace framework {

// Stores the manager's record on this device and on the server. Changes that the server has not confirmed survive a
// lost session, a reboot and the end of the program, and are sent with the next save.
class MiniGameMember : public MiniGameController {
public:
    using MiniGameController::MiniGameController;

    // Null before initShared().
    Ref<Member> me;

    // Keeps the data on this device where it is clearly younger than the server's. Otherwise, only unsaved changes
    // are kept.
    bool canUseLocalDataOnConnect = false;

    // Loads the record from this device.
    Promise<> initShared();
    // Updates the record with data from the server, but keeps the same member's unsaved changes of me->data. `dispatch`
    // sends me->signalChanged.
    void fromJSON(Value json, bool dispatch = true);

    // Sends the changes since the last save. Only one save runs at a time; further calls are combined into one more
    // save after it, but their promises wait only for the running one.
    Promise<> save();
    // Saves after a delay, or earlier if an earlier save is already planned.
    void saveDelayed(Millis delay = 2s);
    // Saves, loads the record from the server again and returns me->data.
    Promise<Value> reload();
    // Adds an action for the server. 2 seconds after the last call that isn't optional, all actions are sent. An
    // earlier save sends them, too.
    void addAction(const std::string& action, Value data = Value::record(), bool optional = false);

    // Removes the manager's data and login from this device. `me` stays as it is until the game reboots.
    void reset();
    // Removes the manager's data from this device, but not what the authentificator has stored.
    void cleanShared();
    // Reboots the game as another member, whose login code is `c`. The promise never completes.
    Promise<> changeAccount(std::string memberId, std::string c);

    // Sets the id of a linked account. `service` is the name of its field; an empty id signs the manager out on this
    // device.
    void setAccount(const std::string& service, const std::string& id);

    // Finds a friend by id, or the manager by his own id or "me". Returns null for anybody else.
    Ref<FacebookFriend> getFacebookFriend(const std::string& fbId) const;
    // When a linked service already has another account, the manager chooses between that one (remote, from the
    // server's answer) and the present one (local). getAccountDisplay() returns the text that shows either.
    virtual std::string getAccountDisplay(const Value& account) const;
    virtual Value getRemoteAccount(const Value& json) const;
    virtual Value getLocalAccount() const;

    // Sets a named time of the member to this moment plus `left`, here and on the server.
    Promise<> saveTime(std::string name, Millis left = 0ms);
    // Loads all times of the member from the server.
    Promise<> updateTimes();

protected:
    void onDispose() override;

    virtual Ref<Member> createMember() { return make<Member>(); }
    // The data that saves compare with what the server has confirmed.
    virtual const Value& getMemberData() const { return me->data; }

    // Sets named times of the member to dates, in milliseconds since 1970.
    void setTimesDate(const Value& dates);

private:
    void openShared();
    Promise<> saveLocal();
    void mergeConfig(Value& json); // moves "config" from the data to the game's configuration
    void mergeData(Value& json);
    bool isOfOther(const Value& json) const; // whether the server's data belongs to another member
    bool isOlderThanLocal(const Value& json) const; // false if the data on this device can't be kept
    // Returns the difference between the confirmed data and the current data; null when nothing has changed.
    Value unsaved() const;
    Promise<> saveRequest();
    Value datedActions() const;
    void removeActions(std::size_t sent);
    void dropUnsavedData(const Failure& refusal);

    // The local store; null while the device must not store the manager.
    Ref<LocalData> _shared;
    // Ends the save under way when the manager's data is removed from the device.
    Scope _account;
    std::optional<Promise<>> _saving;
    // The changes that are being sent.
    Value _sent;
    bool _saveWanted = false;
    Handle _actionSave;
    Handle _delayedSave;
    double _delayedDate = 0; // when _delayedSave will run
    double _lastAction = 0; // date of the last action
};

}
