#pragma once

#include "core/LocalData.h"
#include "framework/MiniGameController.h"
#include "framework/SoundGroup.h"
#include "ui/TouchListener.h"

namespace framework {

// Effects and music, each with a switch that this device remembers.
class MiniGameSound : public MiniGameController {
public:
    using MiniGameController::MiniGameController;

    // Null before init().
    Ref<SoundGroup> fx;
    Ref<SoundGroup> bg;
    Signal<bool> signalFxChanged;
    Signal<bool> signalBgChanged;

    virtual void init();
    virtual void initDisplay();

    bool fxEnabled() const { return fx->enabled(); }
    void setFxEnabled(bool enabled);
    bool bgEnabled() const { return bg->enabled(); }
    void setBgEnabled(bool enabled);

    void playFx(const SoundEffect& effect, bool allowDelay = true);
    // After the delay of one, another may be picked.
    void playFx(const Ref<SoundEffectList>& effects, bool allowDelay = true);

    // Both groups are off, whatever their switches say, until they get those back.
    void mute();
    void unmute();
    // The whole program, until each silence has ended.
    void silence();
    void unsilence();

protected:
    void construct() override;
    void onDispose() override;

    // A group with the switch that was stored under the name.
    Ref<SoundGroup> createGroup(const char* name);
    bool isStoredOn(const char* name) const { return _shared->data()[name].flag(true); }
    virtual void save();

    // A tap on an object of that class, or on what lies in it, clicks.
    template <class T> void registerClickClass()
    {
        _clicks.push_back([](DisplayObject& touched) { return dynamic_cast<T*>(&touched) != nullptr; });
    }
    virtual void playClick() { }

    Ref<LocalData> _shared;

private:
    void change(SoundGroup& group, Signal<bool>& changed, bool enabled);
    void onClick();

    std::vector<bool (*)(DisplayObject& touched)> _clicks;
    Ref<TouchListener> _taps;
    int _silenced = 0;
};

}
