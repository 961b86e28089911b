#include "game/CMember.h"

#include "game/ZKMember.h"

namespace game {

Ref<Member> CMember::createMember() { return make<ZKMember>(); }

}
