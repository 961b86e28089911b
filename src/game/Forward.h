/*
 * Declares many of the game's classes and structs by name only, so that headers can mention them
 * in pointers and references without including each other's definitions. It also brings the names
 * of the framework into this namespace, where code can then write them without a prefix. Whoever
 * calls a member of such a type, or needs its size, includes the header that defines it.
 */
#pragma once

#include "framework/Forward.h"

namespace game {

using namespace framework;

class Building;
class BuildingType;
class CAdvisor;
class CAssets;
class CBuilding;
class CChallenge;
class CController;
class CField;
class CHCup;
class CLeague;
class CMain;
class CMatch;
class CMatchRunner;
class CPolling;
class CPush;
class CRanking;
class CServer;
class CSound;
class CStatistics;
class CStrategy;
class CStrategyEditor;
class CTeam;
class CTournament;
class CTutorial;
class CUI;
class Challenge;
class Field;
class FieldBall;
class FieldElement;
class FieldPlayer;
class FieldTeam;
class Gear;
class Guild;
class GuildTeam;
class HCup;
class League;
class LeagueTeam;
class Match;
class MatchTeam;
class Player;
class PlayerCarac;
class PremiumPack;
class StatisticEvent;
class StatisticMatch;
class StatisticPlayer;
class StatisticTeam;
class Strategy;
class StrategyBall;
class StrategyGroup;
class StrategyPlayer;
class Team;
class Theme;
class Tournament;
class TournamentEvent;
class VBuilding;
class VBuildingDialog;
class VBuildings;
class VFlyAnimationOverlay;
class VHeader;
class VHeaderCurrency;
class VMain;
class VNextMatch;
class VNotification;
class VTooltip;
class VTutorial;
class ZKMember;
struct C;
struct G;
struct MatchComment;
struct MatchPhase;

}
