// Notices when the commander's rank rises, and shows it to the player once for each rank.
#pragma once

namespace game {
namespace proto {
struct GS_BASE_ASSET_UPDATE_NFY;
}

namespace RankHelper {

// Called before and after the rest of the message is stored.
void PreProcess(const proto::GS_BASE_ASSET_UPDATE_NFY& message);
void PostProcess(const proto::GS_BASE_ASSET_UPDATE_NFY& message);
void OnLogout();

}  // namespace RankHelper
}  // namespace game
