/*
 * Turns the cost of a stage into either a price or nothing, and both the label and the payment
 * check go by that one answer, so a stage shown as free is also let through.
 */
#include "ui/missions/StagePrice.h"

#include "core/QDebug.h"
#include "data/tables/COMMON_EXPLOREBATTLE_INFO.h"
#include "model/player/Prices.h"
#include "model/troops/Departures.h"
#include "ui/controls/Controls.h"
#include "ui/items/GUI_VigorLackPopup.h"
#include "ui/system/GUIScene.h"

namespace game {
using Stage = COMMON_EXPLOREBATTLE_INFO::tagSTAGE;

static std::optional<ContentValue> PriceOf(const Stage& stage) {  // none: it is free
    const DepartureCost cost = CostOf(stage);
    const ObjID shown = cost.Shown();
    // Being free applies to one content: with isFree set, a cost shown in a content other than
    // freeContent is still charged. An amount of 0 or less counts as free too.
    if (shown.Value1() < 1 || (cost.isFree && cost.freeContent == shown.ContentID())) return {};
    return ContentValue{shown.ContentID(), shown.Value1()};
}
void ShowStagePrice(Label* label, const Stage& stage) {
    if (CostOf(stage).Shown().IsEmpty())
        QDebug::LogError("RefreshResourcePoint : Consumption Data Empty!!! Stage {0}", stage.KIND);
    const auto price = PriceOf(stage);
    if (price) return ShowCost(label, price->Value, Util::VerifyConsumptionNew(*price));
    Util::LabelColorTo(label, FONT_COLOR::WHITE_1);
    label->text = "FREE";
}
bool CanPayForStage(const Stage& stage) {
    const auto price = PriceOf(stage);
    if (!price || Util::VerifyConsumptionNew(*price)) return true;
    // The check itself opens this popup, so call CanPayForStage when the player tries to start,
    // not merely to colour a button.
    Open<GUI_VigorLackPopup>({.type = static_cast<EnumResourcePoint>(ObjID::GetKIND(price->ContentID))});
    return false;
}

}  // namespace game
