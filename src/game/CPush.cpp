#include "game/CPush.h"

namespace game {

constexpr auto TRAINING = "training";

CPush::CPush(MiniGame& root)
    : MiniGamePush(root)
{
    types = { "building", "league_match", "league_match2", "league_match3", "league", TRAINING };
    disabledKey = "disablePush";
}

// All matches have the same texts.
std::string CPush::textsOf(const std::string& type) const
{
    return type.back() >= '1' && type.back() <= '9' ? type.substr(0, type.size() - 1) : type;
}

void CPush::training(Millis left) { send(TRAINING, left).silent(); }

}
