#pragma once

#include "core/LocalData.h"
#include "framework/MiniGameController.h"
#include "framework/SoundGroup.h"
#include "ui/TouchListener.h"

namespace framework {

// Sound effects and music, each with a switch that is stored on this device.
class MiniGameSound : public MiniGameController {
public:
    using MiniGameController::MiniGameController;

    // Null before init().
    Ref<SoundGroup> fx; // effects
    Ref<SoundGroup> bg; // music
    // Dispatched with the new state of a switch. unmute() also dispatches them, for each switch that is on.
    Signal<bool> signalFxChanged;
    Signal<bool> signalBgChanged;

    virtual void init();
    virtual void initDisplay(); // starts the sounds of taps

    bool fxEnabled() const { return fx->enabled(); }
    void setFxEnabled(bool enabled);
    bool bgEnabled() const { return bg->enabled(); }
    void setBgEnabled(bool enabled);

    // Plays an effect after its delay, or at once without allowDelay.
    void playFx(const SoundEffect& effect, bool allowDelay = true);
    // Plays one effect of a list. After a delay it is picked again, so it may be another one.
    void playFx(const Ref<SoundEffectList>& effects, bool allowDelay = true);
    // Stops an effect, or all effects of a list. One that waits for its delay is still played.
    void stopFx(const AnySound& sound);

    // Switches `fx` and `bg` off without changing the stored switches; unmute() restores those.
    void mute();
    void unmute();
    // Sets the program's volume to zero. Each silence() needs its own unsilence().
    void silence();
    void unsilence();

protected:
    void construct() override;
    void onDispose() override;

    // Creates a group with the switch stored under this name.
    Ref<SoundGroup> createGroup(const char* name);
    bool isStoredOn(const char* name) const { return _shared->data()[name].flag(true); }
    // Switches a group, and stores its switch under this name. Returns whether the group was switched otherwise before.
    bool change(SoundGroup& group, const char* name, bool enabled);
    virtual void save();

    // Calls playClick() for each tap on an object of class T or on one of its children.
    template <class T> void registerClickClass()
    {
        _clicks.push_back([](DisplayObject& touched) { return dynamic_cast<T*>(&touched) != nullptr; });
    }
    virtual void playClick() { }

    Ref<LocalData> _shared;

private:
    void onClick();

    std::vector<bool (*)(DisplayObject& touched)> _clicks;
    Ref<TouchListener> _taps;
    int _silenced = 0;
};

}
