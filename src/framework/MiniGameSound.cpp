/*
 * Plays sound effects and music through two groups whose switches live in _shared and are saved on
 * the device. init() creates the groups and has to run before the setters and playFx() use them. A
 * setter goes through change(), which switches the group and stores the state, and then dispatches
 * its signal. mute() touches only the groups, so unmute() can restore them from the store. Taps
 * come from a listener on the display's root that initDisplay() adds.
 */
#include "framework/MiniGameSound.h"

#include "framework/MiniGame.h"
#include "framework/MiniGameAssets.h"
#include "framework/MiniGameDisplay.h"
#include "runtime/Tween.h"
#include "ui/Button.h"

#include <algorithm>

namespace framework {

void MiniGameSound::construct() { _shared = make<LocalData>("sounds"); }

void MiniGameSound::onDispose()
{
    for (const auto& group : { fx, bg })
        if (group)
            group->dispose();
}

Ref<SoundGroup> MiniGameSound::createGroup(const char* name)
{
    const auto group = make<SoundGroup>(*game.assets);
    const bool enabled = isStoredOn(name);
    group->setEnabled(enabled);
    _shared->data().set(name, enabled);
    return group;
}

void MiniGameSound::init()
{
    fx = createGroup("fx");
    bg = createGroup("bg");
    save();
    // The volume applies to the whole program. A game that ends in the background leaves it at zero, since its sounds
    // fade out after its end.
    Sound::setVolumeOfAll(1);
}

void MiniGameSound::save() { _shared->save().silent(); }

bool MiniGameSound::change(SoundGroup& group, const char* name, bool enabled)
{
    // An unchanged switch is neither saved nor signalled.
    if (group.enabled() == enabled)
        return false;
    group.setEnabled(enabled);
    _shared->data().set(name, enabled);
    save();
    return true;
}

void MiniGameSound::setFxEnabled(bool enabled)
{
    if (change(*fx, "fx", enabled))
        signalFxChanged.dispatch(enabled);
}

void MiniGameSound::setBgEnabled(bool enabled)
{
    if (change(*bg, "bg", enabled))
        signalBgChanged.dispatch(enabled);
}

void MiniGameSound::playFx(const SoundEffect& effect, bool allowDelay)
{
    // The callback passes false, as the second call would otherwise wait for the delay again and
    // the effect would never play.
    if (allowDelay && effect.delay > 0ms)
        delayedCall(life(), effect.delay, [this, effect] { playFx(effect, false); });
    else
        fx->play(effect);
}

void MiniGameSound::playFx(const Ref<SoundEffectList>& effects, bool allowDelay)
{
    const auto* const picked = effects->pick();
    if (picked && allowDelay && picked->delay > 0ms)
        delayedCall(life(), picked->delay, [this, effects] { playFx(effects, false); });
    else if (picked)
        fx->play(*picked);
}

void MiniGameSound::stopFx(const AnySound& sound)
{
    for (const auto& name : getFiles({ sound }))
        fx->stop(name);
}

void MiniGameSound::mute()
{
    for (const auto& group : { fx, bg })
        if (group)
            group->setEnabled(false);
}

void MiniGameSound::unmute()
{
    mute();
    const auto restore = [this](SoundGroup& group, const char* name, Signal<bool>& changed) {
        group.setEnabled(isStoredOn(name));
        if (group.enabled())
            changed.dispatch(true);
    };
    restore(*fx, "fx", signalFxChanged);
    restore(*bg, "bg", signalBgChanged);
}

void MiniGameSound::silence()
{
    ++_silenced;
    Sound::setVolumeOfAll(0);
}

void MiniGameSound::unsilence()
{
    // Two silence() calls and one unsilence() leave 1, so the volume stays at zero. Without the
    // lower limit, a surplus unsilence() would leave -1, which isn't zero either, and the volume
    // wouldn't come back.
    _silenced = std::max(0, _silenced - 1);
    if (!_silenced)
        Sound::setVolumeOfAll(1);
}

void MiniGameSound::initDisplay()
{
    registerClickClass<Button>();
    _taps = own(make<TouchListener>(game.display->root()));
    _taps->click = [this] { onClick(); };
}

// Looks through all parents, so a tap on a button inside another clickable object clicks twice.
void MiniGameSound::onClick()
{
    // Only the first touch is followed. An object that matches several registered classes clicks
    // once, since any_of() gives one answer per object.
    for (auto* touched = _taps->touches().front()->target.get(); touched; touched = touched->parent())
        if (std::ranges::any_of(_clicks, [&](auto* isOne) { return isOne(*touched); }))
            playClick();
}

}
