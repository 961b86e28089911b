/*
 * Shows a friend's picture, which it loads through the game's assets and claims while it is on
 * display. The default texture stands in during loading, after a failure and for a friend who is
 * null or has no id.
 */
#include "framework/facebook/VMiniGameFacebookPicture.h"

#include "framework/MiniGame.h"
#include "framework/MiniGameAssets.h"

namespace framework {

VMiniGameFacebookPicture::VMiniGameFacebookPicture(
    MiniGame& game, unsigned size, Ref<Texture> defaultTexture, bool trilinear)
    : Image(defaultTexture, trilinear)
    , _game(game)
    , _size(size)
    , _default(std::move(defaultTexture))
{
}

void VMiniGameFacebookPicture::onDispose()
{
    release();
    Image::onDispose();
}

// Releases the picture, or stops loading it.
void VMiniGameFacebookPicture::release()
{
    // Loading ends first, so that a late result can't claim a texture for the former friend.
    _loading.end();
    if (const auto shown = std::exchange(_claimed, nullptr))
        _game.assets->unclaim(shown);
}

void VMiniGameFacebookPicture::setFriend(Ref<FacebookFriend> person)
{
    // The same friend again keeps what is shown, without a flash of the default. A failed load
    // isn't repeated either.
    if (person && _friend && person->id == _friend->id)
        return;
    release();
    setTexture(_default);
    _friend = std::move(person);
    if (!_friend || _friend->id.empty())
        return;
    _game.assets->loadFacebookPicture(_friend->id, _friend->picture, _size)
        .then(
            _loading, [this](const Ref<Texture>& texture) { setTexture(_claimed = _game.assets->claim(texture)); },
            [](const Failure& failure) { log<VMiniGameFacebookPicture>().info("load failed:", failure); });
}

}
