// The player's guild in its alliance, a tree of guilds, and how guilds apply to each other.
#pragma once
#include "core/ObjID.h"

namespace game::Util {

bool IsAlliance_Leader();         // at the top of one
bool IsAlliance_EndRankMember();  // no guild can join below it
bool HasParentGuild();
int GetGuildAllianceDepth();            // how many levels an alliance may have
int GetGuildAllianceDepthConvertCnt();  // the places that windows show for guilds in one

// A war between servers has alliances of its own, so these send other requests there.
bool Send_Alliance_Apply_Send_To_Parent(const ObjID& guild);
bool Send_Alliance_Apply_Send_To_Child(const ObjID& guild);
bool Send_Alliance_Apply_Assign(const ObjID& sender, const ObjID& receiver);

}  // namespace game::Util
