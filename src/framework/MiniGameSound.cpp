#include "framework/MiniGameSound.h"

#include "framework/MiniGame.h"
#include "framework/MiniGameAssets.h"
#include "framework/MiniGameDisplay.h"
#include "ui/Button.h"

#include <algorithm>

namespace framework {

void MiniGameSound::construct() { _shared = make<LocalData>("sounds"); }

void MiniGameSound::onDispose()
{
    for (const auto& group : { fx, bg })
        if (group)
            group->dispose();
    if (_taps)
        _taps->dispose();
}

Ref<SoundGroup> MiniGameSound::createGroup(const char* name)
{
    const auto group = make<SoundGroup>(*game.assets);
    group->setEnabled(_shared->data()[name].flag(true));
    return group;
}

void MiniGameSound::init()
{
    fx = createGroup("fx");
    bg = createGroup("bg");
    save();
}

void MiniGameSound::save()
{
    _shared->data().set("fx", fx->enabled());
    _shared->data().set("bg", bg->enabled());
    _shared->save().silent();
}

void MiniGameSound::change(SoundGroup& group, Signal<bool>& changed, bool enabled)
{
    if (group.enabled() == enabled)
        return;
    group.setEnabled(enabled);
    save();
    changed.dispatch(enabled);
}

void MiniGameSound::setFxEnabled(bool enabled) { change(*fx, signalFxChanged, enabled); }
void MiniGameSound::setBgEnabled(bool enabled) { change(*bg, signalBgChanged, enabled); }

void MiniGameSound::silence()
{
    ++_silenced;
    Sound::setVolumeOfAll(0);
}

void MiniGameSound::unsilence()
{
    _silenced = std::max(0, _silenced - 1);
    if (!_silenced)
        Sound::setVolumeOfAll(1);
}

void MiniGameSound::initDisplay()
{
    registerClickClass<Button>();
    _taps = make<TouchListener>(game.display->root());
    _taps->click = [this] { onClick(); };
}

// A button in a row that clicks, too, clicks twice.
void MiniGameSound::onClick()
{
    for (auto* touched = _taps->touches().front()->target.get(); touched; touched = touched->parent())
        if (std::ranges::any_of(_clicks, [&](auto* isOne) { return isOne(*touched); }))
            playClick();
}

}
