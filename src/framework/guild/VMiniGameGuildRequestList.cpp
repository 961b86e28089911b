/*
 * Lists the players who ask to join, in rows that the theme creates. setup() supplies the players
 * and the functions for answers and profiles; a click on a row passes its member to the profile
 * function, if there is one.
 */
#include "framework/guild/VMiniGameGuildRequestList.h"

namespace framework {

constexpr double WIDTH = 700, HEIGHT = 420, ROW_HEIGHT = 140;

void VMiniGameGuildRequestList::construct()
{
    _list = make<InfiniteList>([this] { return createRow(); }, ROW_HEIGHT);
    _list->signalClick.listen(life(), [this] {
        if (const auto member = _list->selectedItem(); member && _profileFn)
            _profileFn(static_cast<Member*>(member.get()));
    });
    addChild(_list);
    resize(WIDTH, HEIGHT);
}

Ref<Container> VMiniGameGuildRequestList::createRow()
{
    const auto row = theme->createGuildRequestItem();
    row->acceptFn = _acceptFn;
    row->rejectFn = _rejectFn;
    return row;
}

void VMiniGameGuildRequestList::setup(const Data& data)
{
    data.requests.applyTo(_requests);
    data.acceptFn.applyTo(_acceptFn);
    data.rejectFn.applyTo(_rejectFn);
    data.profileFn.applyTo(_profileFn);
    // Comes after the functions, so that rows made for these items already receive the new answers
    // in createRow().
    _list->setItems(_requests);
}

void VMiniGameGuildRequestList::resize(double width, double height)
{
    VMiniGameView::resize(width, height);
    _list->resize(width, height);
}

}
