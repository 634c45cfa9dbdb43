// Where the player's guild stands in its alliance, a tree of guilds, and how guilds apply to each other.
#pragma once
#include "core/ObjID.h"

namespace game::Util {

bool IsAlliance_Leader();               // at the top of its alliance
bool IsAlliance_EndRankMember();        // at the lowest level: no guild can join below it
int GetGuildAllianceDepth();            // how many levels an alliance may have
int GetGuildAllianceDepthConvertCnt();  // how many places for guilds windows draw at that depth

// A world war has alliances of its own, so on its server these functions send other requests.
bool Send_Alliance_Apply_Send_To_Parent(const ObjID& guild);
bool Send_Alliance_Apply_Send_To_Child(const ObjID& guild);
bool Send_Alliance_Apply_Assign(const ObjID& sender, const ObjID& receiver);

}  // namespace game::Util
