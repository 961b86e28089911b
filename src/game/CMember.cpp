/*
 * Turns accounts into two lines of text. getLocalAccount() stores the loaded club under "name" and
 * "value", the keys that getAccountDisplay() reads, so both must change together. Until a club is
 * loaded, the base class answers.
 */
#include "game/CMember.h"

#include "core/LangUtils.h"
#include "core/StringUtils.h"
#include "game/CMain.h"
#include "game/ZKMember.h"
#include "game/team/Team.h"

namespace game {

constexpr std::size_t NAME_LENGTH = 20;

Ref<Member> CMember::createMember() { return make<ZKMember>(); }

std::string CMember::getAccountDisplay(const Value& account) const
{
    return StringUtils::truncate(account["name"].toText(), NAME_LENGTH) + "\n"
        + LangUtils::count(game.lang, "team.count.fans", account["value"].toNumber());
}

Value CMember::getLocalAccount() const
{
    const auto& team = static_cast<CMain&>(game).team;
    return team ? Value { { "name", team->name() }, { "value", team->spectators() } }
                : MiniGameMember::getLocalAccount();
}

}
