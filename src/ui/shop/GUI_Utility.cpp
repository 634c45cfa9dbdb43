/*
 * Offers other windows free functions that open popups and guides, and that look up the name,
 * description, icon or amount of a content. The lookups split a content ID into category and kind;
 * the category picks the table and the kind the row, and a missing row or a category without a
 * case gives an empty result. No state is kept here: whether a nudge or a mini guide already
 * exists is asked of the widget or the GUIScene.
 */
#include "ui/shop/GUI_Utility.h"

#include "data/assets/ResourcesEx.h"
#include "data/rows/ItemAmount.h"
#include "data/shown/Amount.h"
#include "data/shown/LocalizedText.h"
#include "data/tables/CLIENT_ACCELERATOR_INFO.h"
#include "data/tables/CLIENT_ITEM_INFO.h"
#include "data/tables/CLIENT_PACKAGE_INFO.h"
#include "data/tables/CLIENT_RESOURCE_INFO.h"
#include "data/tables/COMMON_HERO_INFO.h"
#include "data/tables/COMMON_ITEM_INFO.h"
#include "data/tables/COMMON_PACKAGE_INFO.h"
#include "engine/Animator.h"
#include "ui/controls/UIEffect.h"
#include "ui/guides/GUI_ToolTip_Character.h"
#include "ui/guides/GUI_ToolTip_Character_Mini.h"
#include "ui/items/GUI_EquipmentInfoPopup.h"
#include "ui/items/GUI_ItemInfoPopup.h"
#include "ui/items/GUI_ItemListBasicPopup.h"
#include "ui/items/GUI_ItemListPopup.h"
#include "ui/main/GUI_MainRightMenuBar.h"
#include "ui/system/GUIScene.h"
#include "ui/tooltips/ToolTip.h"
#include "world/sound/SoundManager.h"

namespace game {

void GUI_Utility::OpenPackageItemList(const ObjID& rewardID, const std::string& Title, const std::string& SubTitle,
                                      std::function<void()> CloseCB) {
    // Played first, so the click is heard even when no list opens.
    SoundManager::Play_SFX(kClickSound);
    // Only the Package category is looked up; any other reward leaves this empty and ends in the
    // return below.
    const auto package =
        rewardID.Category() == EnumCategory::Package ? Util::GetItemNameAndDesc(rewardID) : std::nullopt;
    // On this path CloseCB is never called, so callers can't count on it to continue their work.
    if (!package || package->ePreviewType == eRewardPreviewType::Tooltip) return;
    std::string subtitle = SubTitle;
    // A caller's subtitle always wins. The default depends on the preview type, and types other
    // than Random and List leave it empty.
    if (subtitle.empty() && package->ePreviewType == eRewardPreviewType::Random) {
        subtitle = Util::Text("COMMON_SELECT_REWARD_LIST_POPUP_VIEW");
    } else if (subtitle.empty() && package->ePreviewType == eRewardPreviewType::List) {
        subtitle = Util::Text("COMMON_REWARD_LIST_POPUP_VIEW");
    }
    Open<GUI_ItemListBasicPopup>({.m_ItemIDList = package->pRewardList,
                                  .m_Title = Title.empty() ? package->szTitle : Title,
                                  .m_SubTitle = subtitle,
                                  .m_OKCallBack = std::move(CloseCB),
                                  .m_SortType = package->ePreviewType});
}

void GUI_Utility::OpenPackage_GetLucky(EnumCategory Category, std::uint64_t Kind, int count) {
    SoundManager::Play_SFX(kClickSound);
    // Equipment passes the count beside the ID, in a list of one piece. For other categories the
    // count becomes part of the ObjID.
    if (Category == EnumCategory::Equipment) {
        Open<GUI_EquipmentInfoPopup>({.pieces = {{ObjID(Category, Kind), count}}});
    } else {
        Open<GUI_ItemInfoPopup>({.objID = ObjID(Category, Kind, count)});
    }
}

void GUI_Utility::OpenRewardPopup(std::vector<ObjID> RewardList, const std::string& Title, const std::string& SubTitle,
                                  std::function<void()> CloseCB) {
    Open<GUI_ItemListPopup>({.m_ItemIDList = std::move(RewardList),
                             .m_Title = Title,
                             .m_SubTitle = SubTitle,
                             .m_OKCallBack = std::move(CloseCB)});
}

// Takes the first Animator found from the widget for the mark, with no further check. Another
// animated child would be mistaken for it: OpenSelectNudge would add nothing, and CloseSelectNudge
// would destroy that child.
static Animator* FindNudge(const SceneObject* widget) {
    const auto animators = widget ? widget->getAll<Animator>(true) : std::vector<Animator*>();
    return animators.empty() ? nullptr : animators.front();
}
void GUI_Utility::OpenSelectNudge(SceneObject* widget) {
    // Lets callers repeat the call on each refresh without stacking marks.
    if (!FindNudge(widget)) Util::UIEffectTo("FX_UI_SELECT_GUID", widget);
}
void GUI_Utility::CloseSelectNudge(SceneObject* widget) {
    // Destroys the object that holds the Animator, not just the Animator, so the whole mark
    // disappears.
    if (const Animator* nudge = FindNudge(widget)) ResourcesEx::Destroy(&nudge->object());
}

// Guides

template <class Display>
static void PlaceUnder(Display* guide, SceneObject* parent) {
    // Open may give no window, so callers pass its result on unchecked.
    if (!guide) return;
    if (parent) guide->object().setParent(parent);
    // Reset after the change of parent, so that zero means the new parent's origin. Without a
    // parent the guide keeps the one it has.
    guide->object().localPosition = {};
}

void GUI_Utility::OpenProductGuideToolTip(GUIDisplayBase& parentDisplay, SceneObject* parent,
                                          const ProductGuide& guide) {
    using Guide = GUI_ToolTip_Character;
    const auto kind = Guide::KindOf(parentDisplay.PrefabID());
    // The prefab ID of the parent window decides which guide is meant; windows that KindOf doesn't
    // know get none.
    if (kind == Guide::UI_Kind::None) return;
    auto* opened = Open<Guide>({.Kind = kind,
                                .CloseDisplays = {guide.closeDisplays.begin(), guide.closeDisplays.end()},
                                .NecessaryConditions = guide.objIDs,
                                .Scale = guide.scale,
                                .ForceDepthUpdate = guide.forceDepthUpdate});
    PlaceUnder(opened, parent);
    // The depth is taken from the parent window only if the guide was attached to one of its
    // widgets.
    if (opened && parent) opened->SetDepth(parentDisplay);
}
void GUI_Utility::CloseProductGuideToolTip() {
    if (GUIScene* scene = GUIScene::Instance()) scene->CloseDisplay<GUI_ToolTip_Character>();
}

void GUI_Utility::OpenMiniProductGuideToolTip(int Category, SceneObject* parent, Vec3 scale,
                                              const std::vector<ObjID>& objIDs, bool UseRate) {
    const GUIScene* scene = GUIScene::Instance();
    // One mini guide at a time: a second call, even with another parent or other conditions,
    // leaves the open one as it is.
    if (!scene || scene->GetDisplay<GUI_ToolTip_Character_Mini>()) return;
    PlaceUnder(Open<GUI_ToolTip_Character_Mini>(
                   {.Category = Category, .NecessaryConditions = objIDs, .Scale = scale, .UseRate = UseRate}),
               parent);
}
// Opens no window itself, but has the right menu bar refresh its hero group; without that bar
// nothing happens.
void GUI_Utility::OpenMiniProductGuideToolTip(bool IsRate) {
    const GUIScene* scene = GUIScene::Instance();
    GUI_MainRightMenuBar* bar = scene ? scene->GetDisplay<GUI_MainRightMenuBar>() : nullptr;
    if (bar) bar->RefreshUI_HeroGroup(IsRate);
}

// Contents

// Calls `ask` with the row that has a content's texts.
template <class Ask>
static std::string AskTextRow(std::uint64_t contentID, const Ask& ask) {
    const auto kind = static_cast<std::int64_t>(ObjID::GetKIND(contentID));
    // Generic, because each table has its own row type. A missing row gives an empty text and
    // `ask` isn't called.
    const auto text = [&](const auto* row) { return row ? Util::Text(ask(*row)) : std::string(); };
    switch (ObjID::GetCategory(contentID)) {
        case EnumCategory::Resource:
            return text(CLIENT_RESOURCE_INFO::Instance().GetTABLE(kind));
        case EnumCategory::Item:
            return text(COMMON_ITEM_INFO::Instance().GetTABLE(kind));
        case EnumCategory::Accelerator:
            return text(CLIENT_ACCELERATOR_INFO::Instance().GetTABLE(kind));
        case EnumCategory::Package:
            return text(COMMON_PACKAGE_INFO::Instance().GetTABLE(kind));
        default:
            return {};
    }
}
std::string GUI_Utility::GetItemName(std::uint64_t contentID) {
    const EnumCategory category = ObjID::GetCategory(contentID);
    // Gem and Hero are settled here because AskTextRow has no case for them. The gem's name is a
    // fixed text, and a hero's comes from the default row of its kind.
    if (category == EnumCategory::Gem) return Util::Text("COMMON_RESOURCE_0_NAME");
    if (category == EnumCategory::Hero) {
        const auto* row = COMMON_HERO_INFO::Instance().GetDEFAULT(static_cast<std::int64_t>(ObjID::GetKIND(contentID)));
        return row ? Util::Text(row->Name) : std::string();
    }
    return AskTextRow(contentID, [](const auto& row) { return row.Name; });
}
std::string GUI_Utility::GetItemNameDesc(std::uint64_t contentID) {
    // Gems and heroes have no case in AskTextRow, so they get an empty description although
    // GetItemName names them.
    return AskTextRow(contentID, [](const auto& row) { return row.NameDesc; });
}

std::string_view GUI_Utility::GetItemSpriteName(std::uint64_t contentID) {
    const auto kind = static_cast<std::int64_t>(ObjID::GetKIND(contentID));
    // Returns a view and not a copy, so the result is valid only as long as the row's text stays
    // loaded.
    const auto key = [](const auto* row) { return row ? row->SpritePortraitKey : std::string_view(); };
    switch (ObjID::GetCategory(contentID)) {
        case EnumCategory::Item:
            return key(CLIENT_ITEM_INFO::Instance().GetTABLE(kind));
        case EnumCategory::Package:
            return key(CLIENT_PACKAGE_INFO::Instance().GetTABLE(kind));
        case EnumCategory::Gem:
            return "Item_icon_Diamond_01";
        // Resources end up here too; their icons come from GetResourceSpriteName.
        default:
            return {};
    }
}
std::string_view GUI_Utility::GetResourceSpriteName(EnumResourcePoint ePoint) {
    // The enum's value serves directly as the row's kind.
    const auto* row = CLIENT_RESOURCE_INFO::Instance().GetTABLE(static_cast<std::int64_t>(ePoint));
    return row ? row->SpritePortraitKey : std::string_view();
}

std::string GUI_Utility::GetItemPointCout(std::uint64_t contentID) {
    const auto kind = static_cast<std::int64_t>(ObjID::GetKIND(contentID));
    const bool isItem = ObjID::GetCategory(contentID) == EnumCategory::Item;
    // Any category but Item gives no row, and so an empty text.
    const auto* row = isItem ? COMMON_ITEM_INFO::Instance().GetTABLE(kind) : nullptr;
    if (!row) return {};
    switch (row->Type) {
        case EnumItemType::RESOURCE:
            // The amount is Value1 of the first property, so an item without properties must be
            // caught before the access.
            return row->Properties.empty() ? std::string() : Util::MakeAmountString(row->Properties[0].Value1());
        case EnumItemType::ACCELERATOR:
        case EnumItemType::BUFF:
        case EnumItemType::SHIELD:
            // These types leave the amount to a shared helper, which gets the item's kind and not
            // the row.
            return Util::MakeItemUseAmounString(kind);
        default:
            return {};
    }
}

}  // namespace game
