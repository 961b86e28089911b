/*
 * Passes the requests to a list and gives both answers to each row that it creates. construct()
 * must run before setup(), which uses the list made there.
 */
#include "society/guild/VMiniGameGuildRequestList.h"

namespace society {

constexpr double LIST_WIDTH = 700, LIST_HEIGHT = 420, ROW_HEIGHT = 140;

void VMiniGameGuildRequestList::construct()
{
    _list = add<ListOf<Member>>([this] { return createRow(); }, ROW_HEIGHT);
    resize(LIST_WIDTH, LIST_HEIGHT);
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
    // The answers are stored before show(), because that may create rows, which copy them.
    data.requests.applyTo(_requests);
    data.acceptFn.applyTo(_acceptFn);
    data.rejectFn.applyTo(_rejectFn);
    data.profileFn.applyTo(_list->select);
    _list->show(_requests);
}

}
