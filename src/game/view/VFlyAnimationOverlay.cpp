/*
 * Animates copies of a picture from one object to another and keeps the landed ones for later
 * flights. takeParticle() prefers a kept picture to a new one, so the store grows only when more
 * fly at once than before.
 */
#include "game/view/VFlyAnimationOverlay.h"

#include "ui/animations/OnceAnimationFlyTo.h"

namespace game {

static OnceAnimationFlyToOptions flight()
{
    OnceAnimationFlyToOptions options(1s);
    options.interval = 50ms;
    options.nodes[0].distance = 0.1;
    return options;
}

void VFlyAnimationOverlay::construct()
{
    Container::construct();
    setTouchable(false);
}

Ref<Image> VFlyAnimationOverlay::takeParticle(const Ref<Texture>& texture)
{
    if (_particles.empty()) {
        auto& made = add<Image>(texture);
        made.centerPivot();
        return made;
    }
    const auto taken = std::move(_particles.back());
    _particles.pop_back();
    taken->setTexture(texture);
    // The kept picture may have had a texture of another size, so size and pivot must follow.
    taken->readjustSize();
    taken->centerPivot();
    return taken;
}

void VFlyAnimationOverlay::playAnimationFly(
    const Ref<Texture>& texture, const Ref<DisplayObject>& from, const Ref<DisplayObject>& to, unsigned quantity)
{
    if (!from || !to || !quantity)
        return;
    std::vector<Ref<Image>> flying;
    while (flying.size() < quantity)
        flying.push_back(takeParticle(texture));
    const auto animation
        = make<OnceAnimationFlyTo>(OnceAnimationFlyTo::Targets(flying.begin(), flying.end()), *from, *to, flight());
    // Pictures return only on completion, so an overlapping flight can't take one that is still in
    // the air.
    animation->play().on(Animation::Event::Complete)
        = [this, flying] { _particles.insert(_particles.end(), flying.begin(), flying.end()); };
}

}
