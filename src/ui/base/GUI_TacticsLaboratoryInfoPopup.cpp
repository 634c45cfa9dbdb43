/*
 * Shows the next level of a research, with its needs, price and effect, and starts it either at
 * once for gold or over time. Drawing and clicking both work out the next level and price anew
 * through NextLevel and PriceNow, so a click doesn't rely on what was drawn. ShowAll gives way to
 * the complete popup at the highest level. Hindrance finds the running research that stands in the
 * way, which OnClickRunning then shows in the tree.
 */
#include "ui/base/GUI_TacticsLaboratoryInfoPopup.h"

#include <algorithm>

#include "data/shown/Amount.h"
#include "data/shown/FontColor.h"
#include "data/shown/LocalizedText.h"
#include "data/shown/TimeText.h"
#include "data/tables/COMMON_CONST_INFO.h"
#include "data/tables/COMMON_LAB_INFO.h"
#include "engine/Named.h"
#include "model/User.h"
#include "model/base/BuildingContainer.h"
#include "model/base/LabContainer.h"
#include "model/buffs/BuffContents.h"
#include "model/player/Requirements.h"
#include "model/player/ResourcePointContainer.h"
#include "model/tasks/UserTimedTaskManager.h"
#include "net/proto/GS_BUILDING.h"
#include "requests/Base.h"
#include "requests/FunnelLog.h"
#include "ui/base/GUI_TacticsLabTechTreeWindow.h"
#include "ui/base/GUI_TacticsLaboratoryCompletePopup.h"
#include "ui/base/NextUpgrade.h"
#include "ui/controls/Controls.h"
#include "ui/messages/MessageBox.h"
#include "ui/shop/GUI_Utility.h"

namespace game {

using Tree = GUI_TacticsLabTechTreeWindow;
using BuffContents::EffectID;
static constexpr std::uint64_t kPriceEffect = EffectID(EnumBuffCategory::ConsumeResource, EnumCategory::Lab);
static constexpr std::uint64_t kTimeEffect = EffectID(EnumBuffCategory::TimeUpgrade, EnumCategory::Lab);
static constexpr std::uint64_t kTarget = BuffContents::TargetID(EnumCategory::Building, 0);

void GUI_TacticsLaboratoryInfoPopup::OnBuilt() {
    using Me = GUI_TacticsLaboratoryInfoPopup;
    TakeParam(m_param, &Me::Begin);
    Draws(&Me::ShowAll, {ID::DATA_BASE_INFO_LAB, ID::DATA_BASE_INFO_USER_TIMEDTASK, ID::DATA_BASE_INFO_RESOURCEPOINT,
                         ID::DATA_BASE_INFO_ITEM, ID::DATA_BASE_INFO_MISSION_SCHEDULE});
    // The parameter is read when the lambda is called, so it fits whichever research the popup
    // shows by then.
    needs.Bind(*this, [this] { return Param(m_param); }, {DisplayID<Tree>()});
    needs.windowBelow = [this] {
        return MessageBox::WayBack{DisplayID<Tree>(),
                                   Tree::PARAM{.targetLabKind = static_cast<std::int32_t>(m_param.kind)}};
    };
    BindControlEvent(_Button_Left, &Me::OnClickNow);
    BindControlEvent(_Button_Right, &Me::OnClickLearn);
    BindControlEvent(_button_ttSkill, &Me::OnClickRunning);
}
void GUI_TacticsLaboratoryInfoPopup::Begin() {
    // Asks the next ShowAll to scroll to the first unmet need; redraws after that keep the
    // player's scroll position.
    m_isAnother = true;
    boxHint->Show({});
}
void GUI_TacticsLaboratoryInfoPopup::OnRefreshed(const Param&, bool opening) {
    constexpr std::int64_t kGuided = 20'002, kGuidedHere = 304'090;
    // Logged only for this one research, and only on opening, not when an open popup is refreshed.
    if (opening && m_param.kind == kGuided) Util::SendFunnelLog(kGuidedHere);
    GUI_Utility::ProductGuide guide{.closeDisplays = {this}, .scale = Vec3(1.5f), .forceDepthUpdate = true};
    // The tree joins the displays handed to the guide only if it exists and is open.
    if (Tree* const tree = GuiScene()->GetDisplay<Tree>(); tree && tree->IsOpened())
        guide.closeDisplays.push_back(tree);
    GUI_Utility::OpenProductGuideToolTip(*this, go_Tooltip_Pos, guide);
}
void GUI_TacticsLaboratoryInfoPopup::OnClosed(bool) {
    GUI_Utility::CloseProductGuideToolTip();
}

const LabRow* GUI_TacticsLaboratoryInfoPopup::NextLevel() const {
    const int level = User::LabContainer().GetLevel(static_cast<std::int32_t>(m_param.kind));
    // Levels are rows of their own, so the next one is level + 1; past the last level there is no
    // row, and callers must expect null.
    return COMMON_LAB_INFO::Instance().GetTABLE(m_param.kind, level + 1);
}
Ptr<const UserTimedTaskObj> GUI_TacticsLaboratoryInfoPopup::Hindrance() const {
    const LabRow* const row = NextLevel();
    auto running = User::UserTimedTaskManager().Of(BuildingContainer::IDOf(eBuildingKind::LAB));
    // Leaves only learning tasks that still have time to run; a task whose time is up no longer
    // blocks a new research.
    std::erase_if(running, [](const auto& task) {
        return !task->AccelerationOfLearn() || UserTimedTaskManager::GetRemainedTime(task.get()) <= 0;
    });
    const std::int64_t most = BuffContents::Building.GetBuffedQuantity(
        EffectID(EnumBuffCategory::CapacityTask, EnumCategory::Lab), COMMON_CONST_INFO::DEFAULT_CAPACITY_TASK_LAB);
    // A research with the same Acceleration blocks this one even when there is capacity left.
    const auto same =
        std::ranges::find_if(running, [&](const auto& task) { return row && task->Acceleration == row->Acceleration; });
    if (same != running.end()) return *same;
    // Otherwise it takes a full laboratory: with a capacity of 2, one running research blocks
    // nothing, and two return the last in the list. The test for empty keeps back() from being
    // called on an empty list if the capacity is 0.
    return !running.empty() && std::ssize(running) >= most ? running.back() : nullptr;
}

void GUI_TacticsLaboratoryInfoPopup::ShowAll() {
    const LabTechs techs;
    const std::int64_t level = techs.LevelOf(m_param.kind).value_or(0), highest = techs.HighestOf(m_param.kind);
    // A highest level of 0 means there is nothing to compare with, so the popup stays. The check
    // comes first because the rest draws the effect and needs of a level beyond the present one.
    if (highest > 0 && level >= highest) {
        Open<GUI_TacticsLaboratoryCompletePopup>(m_param);
        return Close();
    }
    _Label_Title->text = m_param.title;
    card.Show(techs, m_param.kind);
    _Label_TechBeforeValue->text = TechEffect(techs, m_param.kind, level);
    _Label_TechAfterValue->text = TechEffect(techs, m_param.kind, level + 1);
    const LabRow* const next = NextLevel();
    needs.wanted = next ? ObjID(EnumCategory::Lab, next->KIND, next->LV, 1) : ObjID();
    needs.Show(NeedsOf(
        techs, m_param.kind,
        {.target = kTarget, .effect = kPriceEffect, .condition = BuffContents::TargetCondition(eBuildingKind::LAB)},
        {.target = BuffContents::TargetID(EnumCategory::Item, 0),
         .effect = EffectID(EnumBuffCategory::ConsumeItem, EnumCategory::Lab)}));
    if (std::exchange(m_isAnother, false)) {  // scroll to the first need that isn't met
        const int lacked = needs.sheet->FindItemIndexByData<Need>([](const Need& need) { return !need.passes; });
        // A negative index, when no need is lacking, becomes 0, the top of the list.
        needs.sheet->SetViewPositionToItemAt(std::max(lacked, 0));
    }
    const auto hindrance = Hindrance();
    Show(_Root_Available, !hindrance);
    Show(_Root_Unavailable, hindrance != nullptr);
    if (hindrance) _Label_ttSkillName->text = techs.LookOf(hindrance->WorkingKind).name;
    immediateDiscount->Show(kTarget, kPriceEffect, kTimeEffect, "SPR_ACCELERATION_CASH");
    upgradeDiscount->Show(kTarget, kPriceEffect, kTimeEffect, "SPR_GUILD_FESTIVAL_MISSION_RESOURCE1");
    ShowPrice();
}

static bool MeetsRequirements(const LabRow* row) {
    // A null row, with no level left to learn, counts as met. Otherwise the requirements of both
    // lists have to pass.
    return !row || (Util::VerifyRequirements(row->Requirements) && Util::VerifyRequirementsOR(row->RequirementsOR));
}
StepPrice GUI_TacticsLaboratoryInfoPopup::PriceNow() const {
    const LabRow* const row = NextLevel();
    if (!row) return {};
    StepPrice price = PriceOf(
        {EnumCategory::Lab, row->Consumptions, row->Properties, BuffContents::TargetCondition(eBuildingKind::LAB)});
    // The price may be affordable while the requirements are not met, so both are joined here and
    // the buttons need to look only at `acceptable`.
    price.acceptable = price.acceptable && MeetsRequirements(row);
    return price;
}
void GUI_TacticsLaboratoryInfoPopup::ShowPrice() {
    const StepPrice price = PriceNow();
    // The reduced time decides whether the research is free, while the label below shows the base
    // time.
    const bool isFree = price.seconds < 1,
               hasGold = User::ResourcePointContainer().IsEnough(EnumResourcePoint::Gold, price.gold);
    _Sprite_TechIconBG->spriteName = MeetsRequirements(NextLevel()) ? "Win_lab_bg_normal" : "Win_lab_bg_disable";
    _Label_RightBtnTime->text = Util::TimeSpanSecToDigitalString(price.baseSeconds, {.absolutely = true});
    Show(_go_FreeLabel, isFree);
    Show(_go_AccelLabel, !isFree);
    SetUsable(_Button_Right, price.acceptable && price.boxes);
    // Too little gold doesn't disable this button: the value turns red, and a click leads to the
    // message about getting gold.
    SetUsable(_Button_Left, price.acceptable && price.gold > 0);
    _Label_LeftBtnValue->text = price.gold < 1 ? Util::Text("COMMON_UI_BUTTON_COMPLETE_BY_CASH")
                                               : Util::MakeAmountString(price.gold, {.fullset = true});
    // The test for no price comes first, since a price of 0 can't be lacking and would otherwise
    // appear in white.
    Util::LabelColorTo(_Label_LeftBtnValue, price.gold < 1 ? FONT_COLOR::GRAY_1
                                            : hasGold      ? FONT_COLOR::WHITE_1
                                                           : FONT_COLOR::RED_1);
    // The boxes are optional and may be read only after the test; without them the hint gets an
    // empty list.
    boxHint->Show(price.acceptable && price.boxes ? *price.boxes : std::vector<ObjID>());
}

bool GUI_TacticsLaboratoryInfoPopup::Learn(const std::vector<ObjID>& boxes, bool rightNow) {
    // The research's level rises a moment after the answer. Until then the player sees the price of the last level.
    if (Util::ResearchOf(m_param.kind)) return false;
    // The row is the level to be reached, not the present one; at the last level there is no row
    // and nothing is sent.
    const LabRow* const row = NextLevel();
    return row && AskOnce<proto::GS_BUILDING_LEARN_ACK>(SendHandle::SendGS_BUILDING_LEARN_REQ,
                                                        static_cast<std::int32_t>(row->KIND),
                                                        static_cast<std::int32_t>(row->LV), boxes, rightNow);
}
void GUI_TacticsLaboratoryInfoPopup::OnClickNow() {
    if (User::ResourcePointContainer().IsEnough(EnumResourcePoint::Gold, PriceNow().gold)) {
        // Paying with gold uses no boxes, and the popup stays open to be redrawn when the
        // laboratory's data changes.
        Learn({}, true);
    } else {
        MessageBox::ShowGotoResourceRequirement<Tree>(
            EnumResourcePoint::Gold, Tree::PARAM{.targetLabKind = static_cast<std::int32_t>(m_param.kind)});
    }
}
void GUI_TacticsLaboratoryInfoPopup::OnClickLearn() {
    const StepPrice price = PriceNow();
    const bool isFree = price.seconds < 1;
    // The order matters: Learn has to run before isFree is tested, or a free research would never
    // be sent. With 0 seconds it is sent as immediate and the popup stays; with 600 it closes, but
    // only if Learn succeeded.
    if (price.boxes && Learn(*price.boxes, isFree) && !isFree) Close();
}
void GUI_TacticsLaboratoryInfoPopup::OnClickRunning() {
    // Looked up again, because the research may have ended since the last draw. The target is then
    // 0, and timedTaskHeroAutoSelect lets the tree look for one that is still running.
    const auto hindrance = Hindrance();
    Close();
    Open<Tree>({.targetLabKind = hindrance ? hindrance->WorkingKind : 0, .timedTaskHeroAutoSelect = true});
}

static const Named<GUI_TacticsLaboratoryInfoPopup> s_named;

}  // namespace game
