/*
 * Shows who gathers at a resource, and decides from its status and the marches to it which menu a
 * touch opens. Refresh derives the gathering symbol from the marches that are collecting there. A
 * click goes through a request: OnClick notes the resource and the camera's aim, and the reply
 * opens the menu only if both still hold, with a menu number worked out at that moment.
 */
#include "world/field/WOFViewResource.h"

#include "data/rows/ResourcePoint.h"
#include "data/tables/COMMON_BUILDING_INFO.h"
#include "data/tables/COMMON_CONST_INFO.h"
#include "model/User.h"
#include "model/field/Field.h"
#include "model/field/FieldObjectContainer.h"
#include "model/field/FieldTaskContainer.h"
#include "model/field/FieldTaskOwner.h"
#include "world/WorldPlates.h"
#include "world/camera/GameCameraController.h"
#include "world/field/FieldOrders.h"
#include "world/sound/SoundManager.h"

namespace game {

void GetherFXController::ModifyAlly(enum Ally ally) const {
    // Symbols are in the order of the enum, Mine 0, Ally 1, Enemy 2, so one index fits both. None
    // is -1 and matches no index, which switches all of them off.
    for (int i = 0; i < End; ++i) Symbols[static_cast<std::size_t>(i)]->setActive(i == ally);
}

struct Marches {
    bool mine = false, guild = false, enemy = false;
};
static Marches MarchesAt(const ObjID& resource, EnumFieldTaskState state) {
    Marches found;
    // Each march sets one flag, the first that fits, so the player's own march doesn't count as
    // the guild's too.
    for (const auto& march : Field::FieldTaskContainer().GetDataByTargetID(resource, EnumFieldTaskKind::Move, state)) {
        (Util::IsMyFieldTask(*march) ? found.mine : Util::IsGuildFieldTask(*march) ? found.guild : found.enemy) = true;
    }
    return found;
}

void GatheringEffect::Show(const WOViewField& resource, Vec3 place) {
    using enum GetherFXController::Ally;
    auto ally = None;
    for (const auto& march : Field::FieldTaskContainer().GetDataByTargetID(resource.OID(), EnumFieldTaskKind::Move,
                                                                           EnumFieldTaskState::CollectResource)) {
        if (Util::IsMyFieldTask(*march)) {
            ally = Mine;
        } else if (!Util::IsGuildFieldTask(*march)) {  // between the player and a stranger, the later march counts
            ally = Util::IsGoldMine(resource.OID()) ? GetherFXController::Ally::Ally : Enemy;
        } else if (ally != Mine) {
            // A guild march replaces a stranger's but not the player's own: a stranger, then the
            // guild gives Ally; the player, then the guild stays Mine.
            ally = GetherFXController::Ally::Ally;
        }
    }
    m_effect.Show(ally == None ? 0 : COMMON_CONST_INFO::RESOURCE_GETHER_HEADUP_EFFECT_KIND, resource.object(),
                  {.position = place, .keepsSize = true});
    // The symbols are set after each Show, since the gatherer can change while the effect's kind
    // stays the same.
    if (EffectEntity* const effect = m_effect.Entity()) {
        effect->object().getOrAdd<GetherFXController>().ModifyAlly(ally);
    }
}
void WOFViewResource::Refresh() {
    WOViewField::Refresh();
    m_gathering.Show(*this);
}
void WOFViewResource::ShowPlates(WorldPlates& plates, bool isOnScreen) {
    plates.Keep(this, isOnScreen, Plate::Name{.AlwaysShowName = false});
    ShowBonus(plates, isOnScreen);
}

// Touches

void WOFViewResource::PlayClickSound() const {
    constexpr std::int64_t kFarm = 300;  // kind of the farm in the home base; the other resource buildings follow
    if (Util::IsGoldMine(OID())) return;
    // Kind 1 gives 300 + 1 - 1 = 300, the farm, and kind 2 gives 301. A kind without a row makes
    // no sound.
    const auto* const row =
        COMMON_BUILDING_INFO::Instance().GetDEFAULT(kFarm + static_cast<std::int64_t>(OID().KIND()) - 1);
    if (row) SoundManager::Play_SFX(std::int64_t{row->EffectSound});
}

int WOFViewResource::MenuType() const {
    enum { None, Ours, Mine, Theirs, TheirsWithoutGuild };
    const int theirs = User::Instance().GuildID.IsEmpty() ? TheirsWithoutGuild : Theirs;
    const EnumIsleResourceState status = static_cast<const FODIsleResource&>(Record()).Status;
    if (status == EnumIsleResourceState::StatusMonsterInhabit) return theirs;
    const bool isFree = status == EnumIsleResourceState::StatusFree;
    if (!isFree && status != EnumIsleResourceState::StatusUser) return None;
    // On a free resource the marches on their way count, on a taken one those that are collecting.
    // The player's own march decides before the guild's, and that before a stranger's. A free
    // resource with only a stranger on the way gives 3, or 4 if the player has no guild, unless it
    // is a gold mine.
    const Marches marches =
        MarchesAt(OID(), isFree ? EnumFieldTaskState::GoToTarget : EnumFieldTaskState::CollectResource);
    if (marches.mine) return Mine;
    if (marches.guild || Util::IsGoldMine(OID())) return Ours;
    return isFree && !marches.enemy ? Ours : theirs;
}

// Asks for the current record first, as somebody else may be there by now. No menu opens if the player has gone on
// meanwhile: any drag, and any other menu, moves the view.
void WOFViewResource::OnClick() {
    static ObjID last;  // the resource that the player has touched last; only its menu opens
    if (!TakeClick()) return;
    // Set only after TakeClick, so an ignored touch doesn't cancel the request before it. Being
    // static, it is read by the lambda as it is when the reply arrives, not as it was here.
    last = OID();
    GameCameraController::TroopObjID = {};  // else the view could follow a march
    const auto open = [this, aim = GameCameraController::GetTargetPos()](const FieldObjectContainer::Object& object) {
        if (!object || last != OID() || GameCameraController::GetTargetPos() != aim) return;
        FieldOrders::KeepSearching();
        OpenMenu(static_cast<std::int64_t>(OID().Category()), MenuType());
    };
    Field::FieldObjectContainer().CallFieldObjectDetail(OID(), {*this, open});
}
std::span<const eWorldObjectOrder> WOFViewResource::Orders() const {
    using enum eWorldObjectOrder;
    static constexpr eWorldObjectOrder kOrders[] = {FieldInformatoin, FieldGotoScout, FieldAttack,
                                                    FieldJointAttack, ReturnCombat,   FieldResourceMove};
    return kOrders;
}

}  // namespace game
