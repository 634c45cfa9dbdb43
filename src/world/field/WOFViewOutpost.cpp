/*
 * Keeps the look of an outpost in step with its record and picks the menu that a touch opens.
 * Refresh brings the construction effects up to date by comparing the record's status with
 * m_status, the status shown last. A game event can run the same comparison earlier, and Leave
 * reads m_status to decide whether there is anything to blow up.
 */
#include "world/field/WOFViewOutpost.h"

#include "core/content/Defines.h"
#include "data/tables/CLIENT_EFFECT_INFO.h"
#include "data/tables/CLIENT_SOUND_INFO.h"
#include "model/User.h"
#include "model/field/FieldObjectContainer.h"
#include "world/WorldPlates.h"
#include "world/sound/SoundManager.h"

namespace game {

void WOFViewOutpost::Refresh() {
    WOViewField::Refresh();
    const bool isPlanned = Outpost().Status == EnumOutpostStatus::None;
    if (meshRenderer) meshRenderer->properties["_WAITING_FOR_CREATION"] = isPlanned ? 1.0f : 0.0f;
    ShowConstruction();
    ShowDamage();
}
void WOFViewOutpost::ShowPlates(WorldPlates& plates, bool isOnScreen) {
    const FODIsleOutpost& outpost = Outpost();
    plates.Keep(this, isOnScreen, Plate::Name{.isCheckLoopState = outpost.OwnerID != User::ObjID()});
    plates.Keep(this, isOnScreen && outpost.ExistTask(),
                Plate::TimedTask{.BeginTime = outpost.TaskBeginTime, .EndTime = outpost.TaskEndTime});
    ShowRally(plates, isOnScreen);
}

void WOFViewOutpost::ShowConstruction() {
    // Stores the new status and yields the old one in one step. isDone has to be read before
    // m_scaffolding.Show, which replaces the kind that it tests.
    const EnumOutpostStatus before = std::exchange(m_status, Outpost().Status);
    const bool isBuilt = Outpost().ExistTask();
    const bool isDone = m_scaffolding.Kind() != 0 && Outpost().Status == EnumOutpostStatus::Active;
    m_scaffolding.Show(isBuilt ? CLIENT_EFFECT_INFO::FX_FIELD_BUILD_SCAFFOLDING : 0, object());
    m_hammer.Show(isBuilt ? CLIENT_EFFECT_INFO::FX_FIELD_BUILD_HAMMER : 0, object());
    if (isBuilt && before == EnumOutpostStatus::None) {
        SoundManager::Play_SFX(CLIENT_SOUND_INFO::FIELD_CONSTRUCTION, &object());
    }
    if (isDone) PlayInItsPlace(CLIENT_EFFECT_INFO::FX_FIELD_BUILD_COMPLATE, object());
}
// Shows the end of a construction at once, because the new level brings a new view.
void WOFViewOutpost::OnGameEvent(std::string_view, const EventParam& param) {
    if (param.As<DATA_BASE_INFO_FIELD_OBJECT>()) ShowConstruction();
}
double WOFViewOutpost::Leave() {
    // The status shown last decides, so an outpost that was only planned leaves without an
    // explosion. The view goes at once, hence the effect must not hang on its object.
    if (m_status != EnumOutpostStatus::None) PlayInItsPlace(CLIENT_EFFECT_INFO::FX_FIELD_EXPLOSION_OUTPOST, object());
    return 0;
}

// Touches

void WOFViewOutpost::PlayClickSound() const {
    SoundManager::Play_SFX(Defines::SFX_FIELD_OUTPOST_BASE);
}
void WOFViewOutpost::OnClick() {
    // TakeClick comes first, so a planned outpost still plays the click sound and raises the
    // event; it only gets no menu.
    if (!TakeClick() || Outpost().Status == EnumOutpostStatus::None) return;
    OpenMenu(static_cast<std::int64_t>(OID().Category()), MenuType());
}
int WOFViewOutpost::MenuType() const {
    const bool hasGuild = !User::Instance().GuildID.IsEmpty();
    if (Outpost().OwnerID == User::ObjID()) {
        // The player's own outpost has menus 1 to 4: in a guild and upgrading gives 1 + 2 + 1 = 4,
        // neither of them gives 1.
        return 1 + 2 * hasGuild + (Outpost().Status == EnumOutpostStatus::Upgrading);
    }
    if (!hasGuild) return 7;
    return Outpost().GuildID == User::GuildDBID() ? 5 : 6;
}
std::span<const eWorldObjectOrder> WOFViewOutpost::Orders() const {
    using enum eWorldObjectOrder;
    static constexpr eWorldObjectOrder kOrders[] = {FieldInformatoin, FieldGotoScout,  FieldAttack,
                                                    FieldJointAttack, FieldJoinAttack, FieldDefenseSupport,
                                                    OutpostStay,      OutpostReturn,   FieldUpgrade};
    return kOrders;
}

}  // namespace game
