/*
 * Draws the notice that m_param describes and carries out its order on a touch. ShowAll takes the
 * panel, picture and height from small tables keyed by order, with a default for orders that have
 * no row. OnClick calls Touch, logs the touch, and closes the plate if Touch reports that it is
 * finished and the plate still has the same owner. An order with a special look therefore needs a
 * table row, and one with an action needs a case in Touch.
 */
#include "ui/hud/GUI_HUDNoticeIcon.h"

#include "core/EnumNames.h"
#include "core/content/Defines.h"
#include "core/scene/AnimatorExtension.h"
#include "data/shown/ContentLook.h"
#include "data/shown/LocalizedSprite.h"
#include "data/shown/LocalizedText.h"
#include "data/tables/CLIENT_WORLDOBJECTORDER_INFO.h"
#include "engine/Named.h"
#include "model/User.h"
#include "model/guild/GuildEventRules.h"
#include "model/heroes/HeroContainer.h"
#include "net/RuntimeData.h"
#include "net/proto/GS_BUILDING.h"
#include "net/proto/GS_GUILD.h"
#include "requests/Base.h"
#include "requests/Guild.h"
#include "ui/base/GUI_SecretsafeInfoWindow.h"
#include "ui/base/GUI_SecretsafeItemInfoWindow.h"
#include "ui/heroes/GUI_BarMainWindow.h"
#include "ui/heroes/GUI_BarWindow.h"
#include "ui/heroes/GUI_HeroCampWindow2.h"
#include "ui/hud/ProductIcon.h"
#include "ui/messages/ToastMessage.h"
#include "ui/player/DetailWindows.h"
#include "ui/system/HistoryManager.h"
#include "ui/system/WorldGUIManager.h"
#include "world/sound/SoundManager.h"

namespace game {
using enum eWorldObjectOrder;

// The icon

// Orders whose icon shows the product. All others have an icon of their own, a few of them a different one than in the
// menu.
static constexpr std::pair<eWorldObjectOrder, EnumCategory> kProducts[] = {
    {ProductHero, EnumCategory::Hero},         {AssignHero, EnumCategory::Hero},
    {UpgradeHero, EnumCategory::Hero},         {GachaSystem, EnumCategory::Item},
    {AssignItem, EnumCategory::Item},          {AssignSoldier, EnumCategory::Soldier},
    {AssignVehicle, EnumCategory::Vehicle},    {AssignAircraft, EnumCategory::Aircraft},
    {TreasureLevelUp, EnumCategory::Treasure},
};
// Orders whose icon row isn't keyed by their own name: ForgottenLabDaily is looked up as
// ForgottenLabDailyHeadUp. The keys end in both "Headup" and "HeadUp", so copy them exactly.
static constexpr std::pair<eWorldObjectOrder, std::string_view> kHeadupRows[] = {
    {Advertisement, "AdvertisementHeadup"},
    {ForgottenLabDaily, "ForgottenLabDailyHeadUp"},
    {ForgottenLabPoint, "ForgottenLabPointHeadUp"},
    {FieldJointAttack, "FieldJointAttackHeadup"},
};
// Local height of the panel. An order without a row stays at 0.
static constexpr std::pair<eWorldObjectOrder, float> kHeights[] = {
    {FieldBuild, 75},         {FieldJointAttack, 150},  {OutpostBuild, 150},
    {FieldResourceMine, 150}, {FieldResourceAlly, 150}, {FieldResourceEnemy, 150},
};
// Used only for the log: a touch on AssignHero is logged as AssignProduct, and an order without a
// row as itself.
static constexpr std::pair<eWorldObjectOrder, eWorldObjectOrder> kAssigned[] = {
    // Goods of all kinds share one order.
    {AssignSoldier, AssignProduct},  {AssignHero, AssignProduct}, {AssignVehicle, AssignProduct},
    {AssignAircraft, AssignProduct}, {AssignGun, AssignProduct},  {AssignItem, AssignProduct},
};
// Returns the value of the first row with this order, or the given default. The default also sets
// the result type, so the heights need 0.0f and not 0.
template <class Rows, class Value>
static Value ValueOf(const Rows& rows, eWorldObjectOrder order, Value otherwise) {
    const auto found = std::ranges::find(rows, order, [](const auto& row) { return row.first; });
    return found == std::end(rows) ? otherwise : Value(found->second);
}

// Tries the product's picture first, then the dollar icon for AssignBail, then the table row for
// the order. The result is empty if that row is missing.
static std::string_view IconOf(eWorldObjectOrder order, std::uint64_t kind) {
    const EnumCategory product = ValueOf(kProducts, order, EnumCategory::NoneCategory);
    if (product != EnumCategory::NoneCategory) return ProductIcon(product, static_cast<std::int64_t>(kind));
    if (order == AssignBail) return Util::GetIconSpriteKey(EnumCategory::Resource, EnumResourcePoint::Dollar);
    // Has to live until the lookup is done, because the default key is only a view of it.
    const std::string name = EnumText(order);
    const auto* const row =
        CLIENT_WORLDOBJECTORDER_INFO::Instance().GetTABLE(ValueOf(kHeadupRows, order, std::string_view(name)));
    return row ? row->IconSpriteKey : std::string_view();
}

void GUI_HUDNoticeIcon::OnBuilt() {
    using Me = GUI_HUDNoticeIcon;
    TakeParam(m_param);
    Draws(&Me::ShowAll);
    BindControlEvent(m_btnAction, &Me::OnClick);
}
void GUI_HUDNoticeIcon::ShowAll() {
    const eWorldObjectOrder order = m_param.operation;
    if (order == NoneOrder) return Close();
    const bool isHero = ValueOf(kProducts, order, EnumCategory::NoneCategory) == EnumCategory::Hero;
    const bool isNumber = order == FieldReadyBattle;
    // Exactly one of the hero, ordinary and number panels is shown. The common part goes with the
    // first two.
    Show(go_Common, !isNumber);
    Show(go_HeroHeadUP, isHero);
    Show(go_NotHero, !isHero && !isNumber);
    Show(go_WaitNumber, isNumber);
    lbl_WaitNumber->text = std::to_string(m_param.readyBattleNumber);
    Sprite& icon = isHero ? *spr_HeroPortrait : *spr_Icon;
    icon.spriteName = {};  // it may still be the previous order's
    Util::SpriteTo(&icon, IconOf(order, m_param.productKind));
    Show(spr_dimmed, m_param.isDimd);
    Show(spr_check, m_param.isCheck);
    tf_Panel->localPosition = {0, ValueOf(kHeights, order, 0.0f), 0};
}
void GUI_HUDNoticeIcon::RefreshIfVisible() {
    // The choice is read from m_param on each call, so a new parameter can switch between the two
    // animations.
    AnimatorExtension::Play(anim, m_param.isAimLoop ? "ani_notice_icon" : "ani_notice_icon_idle", false);
}

// What a touch does

void GUI_HUDNoticeIcon::OnClick() {
    const Ref<GUI_HUDNoticeIcon> self = *this;
    // Taken before Touch, because the plate can change owner while the order runs. The log then
    // still names the object that was touched.
    const ObjID target = OwnerObjID();
    const bool done = Touch();
    LogTouch(target, ValueOf(kAssigned, m_param.operation, m_param.operation));
    if (self && done && OwnerObjID() == target) Close();  // the notice may belong to another object by now
}

// True: nothing is left to do there, and the notice can close.
bool GUI_HUDNoticeIcon::Touch() {
    const eWorldObjectOrder order = m_param.operation;
    // False doesn't mean failure. It is also the answer after an order was given or a request
    // sent, and it leaves the notice open.
    switch (order) {
        case ProductHero:
            // The main window enters the history before the bar window opens, and both get the
            // same hero kind.
            HistoryManager::Instance().Push_History<GUI_BarMainWindow>(
                GUI_BarMainWindow::PARAM{.HeroKIND = static_cast<std::int64_t>(m_param.productKind)});
            Open<GUI_BarWindow>({.l_Kind = static_cast<std::int64_t>(m_param.productKind)});
            return false;
        case CureUnit:
        case RepairUnit:
        case HeroHeal:
        case Imprisoned:
            // Unlike the next group, these orders also close the object's menu.
            GiveOrder(order);
            GUIScene::WorldGUIManager()->CloseWorldObjectMenu();
            return false;
        case OperationCenter:
        case Advertisement:
        case GuildMemberBattle:
        case AssignOperation:
        case AssignSupply:
        case AssignBail:
        case AssignSupplyXmas:
        case FieldCityStationInfo:
        case GuildBuildingContribute:
            GiveOrder(order);
            return false;
        case FieldJointAttack:
            // The order given is FieldJoinAttack, not the notice's own FieldJointAttack. The names
            // differ by one letter, and a notice with the former does nothing on a touch.
            GiveOrder(FieldJoinAttack);
            return false;
        case GachaSystem:
            GUIScene::Instance()->OpenDisplay("GUI_DirectingGachaWindow");
            return false;
        case AssignSoldier:
        case AssignHero:
        case AssignVehicle:
        case AssignAircraft:
        case AssignGun:
        case AssignItem:
            // All six orders are given as AssignProduct, whatever the kind of goods, and the
            // notice closes.
            GiveOrder(AssignProduct);
            return true;
        case TreasureLevelUp:
            HistoryManager::Instance().Push_History<GUI_SecretsafeInfoWindow>();
            Open<GUI_SecretsafeItemInfoWindow>({ObjID::MakeContentID(EnumCategory::Treasure, m_param.productKind)});
            return true;
        case Notice:
        case CommunityLink:
            if (WorldObject()) WorldObject()->OnClick();
            return false;
        case ForgottenLabDaily:
        case ForgottenLabPoint:
            // On an away server a toast takes the place of the window. The notice closes in that
            // case, but stays when the window opens.
            if (RuntimeData::IsInAwayServer()) {
                ToastMessage::Show(Util::Text("E_SERVER_INVASION_NOT_AVAILABLE_IN_PROGRESS"));
                return true;
            }
            GUIScene::Instance()->OpenDisplay("GUI_ForgottenlaboratoryWindow");
            return false;
        case RecieveGuildGift:
        case RecieveGuildSupportAsset:
            if (WorldObject()) WorldObject()->OnClick();
            return false;  // the object's view closes the notice with the last gift
        case UpgradeHero:
            // Without a hero of this kind no window opens, and the notice stays.
            if (const auto hero = User::HeroContainer().FindHeroByKind(static_cast<std::int64_t>(m_param.productKind)))
                Open<GUI_HeroCampWindow2>({.hero = hero->MyObjID});
            return false;
        case GuildHelpRequest:
            // The activity is checked first, so nothing is sent while it is inactive. The sound
            // plays only if AskOnce returns true.
            if (GuildManager::IsActive(EnumGuildActivity::SupportWork) &&
                AskOnce<proto::GS_GUILD_HELP_MEMBER_REQUEST_ACK>(
                    [this] { return SendHandle::SendGS_GUILD_HELP_MEMBER_REQUEST_REQ(m_param.listIDs); })) {
                SoundManager::Play_SFX(Defines::SFX_UI_REQUEST_SUPPORT);
            }
            return false;
        case GemMineHarvest:
            // The same order of steps as above: permission for this mine, then the request, then
            // the sound.
            if (GuildManager::CanHarvestMine_Field(OwnerObjID()) &&
                AskOnce<proto::GS_GUILD_MINE_HARVEST_ACK>(SendHandle::SendGS_GUILD_MINE_HARVEST_REQ, OwnerObjID())) {
                SoundManager::Play_SFX(Defines::SFX_FIELD_MINE_ACQUISITION);
            }
            return false;
        case BuildingSuppressionEnter:
            // Only the first ID is used. With an empty list the touch does nothing.
            if (!m_param.listIDs.empty()) Util::GotoSuppressionPopupDirect(m_param.listIDs[0]);
            return false;
        case BuildingSuppressionLock:
            // The building to unlock comes from the owner's ID, not from the notice's parameter.
            AskOnce<proto::GS_BUILDING_UNLOCK_ACK>(SendHandle::SendGS_BUILDING_UNLOCK_REQ,
                                                   static_cast<eBuildingKind>(OwnerObjID().KIND()));
            return false;
        // These orders have no action here, but they must be listed: the default would close their
        // notices on a touch.
        case AssignVIPAttend:
        case FieldJoinAttack:
        case FieldBuild:
        case OutpostBuild:
        case FieldResourceMine:
        case FieldResourceAlly:
        case FieldResourceEnemy:
        case FieldReadyBattle:
            return false;
        // An order without a case ends here, so a touch only logs it and closes the notice. A new
        // order that should do more, or stay open, needs a case above.
        default:
            return true;
    }
}

static const Named<GUI_HUDNoticeIcon> s_named;

}  // namespace game
