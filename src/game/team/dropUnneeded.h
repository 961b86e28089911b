#pragma once

namespace game {

class CGuild;
class CTeam;

// Drops the clubs, players and guilds that only these two caches and each other hold, unless they were just loaded.
void dropUnneeded(CTeam& clubs, CGuild& guilds);

}
