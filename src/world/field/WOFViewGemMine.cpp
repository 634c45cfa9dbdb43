/*
 * Shows a guild's gem mine on the field map and plays what follows a harvest. Both harvest events
 * play the effect at the mine, but the one for the target user also sends the player's share
 * flying to the counter and tells the daily count.
 */
#include "world/field/WOFViewGemMine.h"

#include "core/PlayerMessage.h"
#include "core/content/Defines.h"
#include "core/text/Format.h"
#include "data/shown/LocalizedText.h"
#include "data/tables/CLIENT_EFFECT_INFO.h"
#include "engine/Timer.h"
#include "events/FieldEvents.h"
#include "model/User.h"
#include "model/player/ResourcePointContainer.h"
#include "world/Gains.h"
#include "world/WorldPlates.h"
#include "world/sound/SoundManager.h"

namespace game {

void WOFViewGemMine::awake() {
    every(1, [this] { Refresh(); });  // the mine fills up as time passes
}
void WOFViewGemMine::ShowPlates(WorldPlates& plates, bool isOnScreen) {
    const auto& mine = static_cast<const FODGemMine&>(Record());
    // A mine with GuildID 0 is nobody's, not even that of a player without a guild, whose id is 0
    // as well.
    const bool isOurs = mine.GuildID != 0 && mine.GuildID == User::GuildDBID();
    plates.Keep(this, isOnScreen, Plate::Name{});
    plates.Keep(this, isOnScreen && isOurs && mine.CheckShowHarvestIcon(),
                Plate::NoticeIcon{.operation = eWorldObjectOrder::GemMineHarvest});
}

static void ToastDailyCount() {
    const std::int64_t count = User::ResourcePointContainer().GetAmount(EnumResourcePoint::GuildGemMineDailyHarvest);
    const std::int64_t max = FIELD_CASE_JAM_MINE_INFO::USER_MAX_HARVEST();
    // Below the maximum the toast tells the progress, and at the maximum, as with 5/5, it uses the
    // other text. Beyond it there is no toast.
    if (count > max) return;
    const char* const key = count < max ? "E_GUILD_JEM_MINE_DAILY_GATHER" : "E_GUILD_JEM_MINE_DAILY_GATHER_ERROR_01";
    PlayerMessage::Toast(Util::TextFormat(key, *Format("{0}/{1}", count, max)));
}
void WOFViewGemMine::OnGameEvent(std::string_view, const EventParam& param) {
    const auto* const mine = param.As<FIELD_GUILD_GEM_MINE_HARVEST_TARGET_USER>();
    if (!mine && !param.As<FIELD_GUILD_GEM_MINE_HARVEST>()) return;
    SceneObject* const at = trFXRootHarvest ? trFXRootHarvest.get() : Center.get();
    EffectManager::PlayEffect(CLIENT_EFFECT_INFO::FX_FIELD_JAMMINE_HARVEST_01, at);
    if (!mine) return;
    // The player's share, calculated from the tax that the guild got of it.
    const double tax = static_cast<double>(mine->GuildTexAmount), rate = FIELD_CASE_JAM_MINE_INFO::USER_GAIN_RATE();
    // The rate is in ten-thousandths, and the tax is what remains after the player's part. With a
    // rate of 2000 and a tax of 800, the whole is 1000 and the share 200. A rate of 10000 or more
    // gives 0, as the divisor would be zero or negative.
    const auto share = static_cast<std::int64_t>(rate < 10'000 ? tax * 10'000 / (10'000 - rate) - tax : 0);
    Gains::FlyToCounter(ObjID(EnumCategory::Resource, EnumResourcePoint::Dollar, share), at->position(), true);
    ToastDailyCount();
}

void WOFViewGemMine::PlayClickSound() const {
    SoundManager::Play_SFX(Defines::SFX_FIELD_JEWEL_MINE);
}
std::span<const eWorldObjectOrder> WOFViewGemMine::Orders() const {
    static constexpr eWorldObjectOrder kOrders[] = {eWorldObjectOrder::FieldInformatoin};
    return kOrders;
}

}  // namespace game
