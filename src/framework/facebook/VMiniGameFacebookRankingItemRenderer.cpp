/*
 * Shows a place in a ranking with its position, first name and score, or an invitation if nobody
 * holds it. A tile narrower than it is high has the parts one above the other; otherwise the name
 * and the score stand beside the picture.
 */
#include "framework/facebook/VMiniGameFacebookRankingItemRenderer.h"

#include "runtime/text/Characters.h"

namespace framework {

void VMiniGameFacebookRankingItemRenderer::show(const Ref<FacebookRankingItem>& place)
{
    const auto person = place ? place->friend_ : nullptr;
    _picture->setFriend(person);
    _username->setText(person ? std::to_string(place->position) + ". " + isolated(person->firstName()) : inviteText);
    _score->setVisible(bool(person));
    if (person)
        _score->setText(toText(place->score));
    layOut();
}

void VMiniGameFacebookRankingItemRenderer::layOut()
{
    if (!_score)
        return;
    if (w() < h()) {
        _username->setPosition(innerL(), innerT());
        _username->setWidth(innerW());
        placePart(*_picture, half(w() - _picture->width()));
        _score->setPosition(innerL(), innerB() - _score->h());
        _score->setW(innerW());
        return;
    }
    const double left = placePart(*_picture, innerL()) + spacing.gapH;
    placePart(*_username, left, innerR());
    placePart(*_score, left, innerR());
    // Raising the name by half the score's height lets the pair keep the middle that the name had
    // alone.
    _username->setY(_username->y() - half(_score->h()));
    _score->setY(_username->y() + _username->height());
}

}
