/*
 * Stands between a touch in the shop and the payment: it chooses whether the player is asked,
 * shown the contents or sent straight to the purchase. Product kinds are looked up among the
 * monthly products first, then among the packages. The purchase itself is left to PaymentManager,
 * often from a callback that runs after the prompt is answered. The rest reports failures and
 * coupon results as toasts and requests the rewards for points.
 */
#include "ui/shop/PurchasePrompts.h"

#include <algorithm>

#include "core/EnumNames.h"
#include "core/Enums.h"
#include "core/QDebug.h"
#include "core/content/Defines.h"
#include "data/loading/Parser.h"
#include "data/shown/LocalizedText.h"
#include "platform/sdk/ZQCorvaneSettings.h"
#include "platform/shop/Coupons.h"
#include "platform/shop/records/Promotions.h"
#include "requests/Player.h"
#include "ui/messages/GUI_CheckMsgbox.h"
#include "ui/messages/MessageBox.h"
#include "ui/messages/ToastMessage.h"
#include "ui/shop/GUI_BoxPackagePopup.h"
#include "ui/shop/GUI_CouponConfirmPopup.h"
#include "ui/shop/GUI_ItemPurchasePopup.h"
#include "ui/system/GUIScene.h"
#include "ui/tooltips/ToolTip.h"
#include "world/sound/SoundManager.h"

namespace game::Util {

// Before a purchase

// Lists consecutive days with the same rewards together.
static std::vector<GUI_BoxPackagePopup::Part> DaysOf(const MonthlyShopData& product) {
    const auto& days = product.m_RewardItemList;
    std::vector<GUI_BoxPackagePopup::Part> parts;
    // `next` starts at `first`, so the inner loop moves on by at least one day and the outer loop
    // ends. For the rewards A, A, B the first part covers days 1 to 2 and the second is day 3
    // alone.
    for (std::size_t first = 0, next = 0; first < days.size(); first = next) {
        while (next < days.size() && days[next] == days[first]) ++next;
        // Indexes count from 0 and days from 1. `next` is one past the last index of the group,
        // which makes it the number of its last day.
        parts.push_back({next == first + 1 ? TextFormat("SHOP_DAILY_REWARD_1DAY", next)
                                           : TextFormat("SHOP_DAILY_REWARD_30DAY", first + 1, next),
                         days[first]});
    }
    return parts;
}
// Opens the contents of a product with an offer to buy it. A kind that neither list knows opens
// nothing, nor does a monthly product without rewards.
void ShowPackageDetail(int ShopPackageID, std::function<void()> action, PurchaseDetails details, bool PurchaseAble) {
    // Captures by reference and moves `action` out, so it may run only once and only before this
    // function returns.
    const auto open = [&](ProductType type, std::vector<GUI_BoxPackagePopup::Part> contents) {
        Open<GUI_BoxPackagePopup>(
            {.title = Text("COMMON_UI_VIEW_DETAIL_INFO"),
             .contents = std::move(contents),
             .offer = GUI_BoxPackagePopup::Offer{type, ShopPackageID, details, PurchaseAble, std::move(action)}});
    };
    if (const auto monthly = PaymentManager::MonthlyShop().GetbyMonthlyKind(ShopPackageID)) {
        // `open` sees this change through its reference; a monthly product can always be bought
        // from its details, whatever the caller passed.
        PurchaseAble = true;
        if (auto days = DaysOf(*monthly); !days.empty()) open(ProductType::MONTHLY, std::move(days));
    } else if (const auto package = PaymentManager::PackageShop().GetbyKind(ShopPackageID)) {
        open(ProductType::PACKAGE, {{"", package->m_RewardItemList}});
    }
}

// In Korea the player is asked about purchases for money, too.
static bool IsAskedAbout(const ShopPrice& price) {
    // Purchases for gems are asked about in every country.
    return price.IsUseCoin || ZQCorvaneSettings::MCC == "450";
}
// Asks before a purchase and calls `buy` only on a yes. All questions asked here share one key for
// the player's choice not to be asked again; canBeSilenced decides whether the checkbox and its
// timer take part. An empty buttonTitle keeps the usual titles.
void AskToBuy(const std::string& question, bool canBeSilenced, std::function<void()> buy,
              const std::string& buttonTitle) {
    const auto titles = buttonTitle.empty() ? MessageBox::Titles() : MessageBox::Titles{buttonTitle};
    MessageBox::ShowCheckbox({.title = Text("SHOP_GEM_BILLING_CHECK"),
                              .message = question,
                              .CheckBoxText = Text("SHOP_GEM_BILLING_CHECK_PASS"),
                              .PlayerPrefsKey = std::string(GUI_CheckMsgbox::SHOP_PREFESKEY),
                              .CheckTimer = canBeSilenced,
                              .ActiveCheckBox = canBeSilenced,
                              .buttonTitles = titles},
                             [buy = std::move(buy)](const MessageBox::Feedback& answer) {
                                 if (answer.Yes()) buy();
                             });
}
// For a question that belongs to a window. The answer comes later, when the window may be closed
// or gone, and a yes is then ignored. This question can't be silenced.
void AskToBuy(GUIDisplayBase& window, const std::string& question, std::function<void()> buy,
              const std::string& buttonTitle) {
    const auto buyHere = [window = engine::Ref(window), buy = std::move(buy)] {
        if (window && window->IsOpened()) buy();
    };
    AskToBuy(question, false, buyHere, buttonTitle);
}
static void BuyMonthly(const Ptr<MonthlyShopData>& product, std::function<void()> action,
                       const PurchaseDetails& details, bool ShowCheckBox) {
    // Copies the product and the details, because the answer can come after this function has
    // returned.
    const auto buy = [=] { PaymentManager::CheckPurchaseMonthly(product, details); };
    if (!IsAskedAbout(*product)) return buy();
    // Without the checkbox the contents take the place of the question. Of the details, only the
    // mail is passed on.
    if (!ShowCheckBox)
        return ShowPackageDetail(product->PackageKind, std::move(action), {.PurchaseMailID = details.PurchaseMailID});
    AskToBuy(TextFormat("SHOP_GEM_BILLING_CHECK_DESC", product->ProductTitle), true, buy);
}

// Picks the text key for a gem purchase by the group of the package; groups without a wording of
// their own share the default.
static std::string_view QuestionFor(int group) {
    switch (group) {
        case GroupCode::FUNCTION_PACKAGE_SHOP:
            return "SHOP_GEM_BILLING_CHECK_DESC02";
        case GroupCode::COIN_SHOP:
            return "SHOP_GEM_02_BILLING_CHECK_DESC";
        case GroupCode::GOLD_SHOP:
            return "SHOP_GEM_03_BILLING_CHECK_DESC";
        default:
            return "SHOP_GEM_BILLING_CHECK_DESC";
    }
}
// Leads a product to its purchase by the prompt that suits it. Monthly products branch off first.
// For a package the number that can be bought is checked before anything is asked, then purchases
// that need no question go straight through, and only the rest reach a prompt.
void ShowPackagePurchaseCheckBox(int ShopPackageID, std::function<void()> action, PurchaseDetails details,
                                 bool ShowCheckBox) {
    if (const auto monthly = PaymentManager::MonthlyShop().GetbyMonthlyKind(ShopPackageID))
        return BuyMonthly(monthly, std::move(action), details, ShowCheckBox);
    const auto package = PaymentManager::PackageShop().GetbyKind(ShopPackageID);
    if (!package) return;
    const auto buy = [=] { PaymentManager::CheckPurchasePackage(package, details); };
    const int most = PaymentManager::GetPackageMultiPurchageMaxCount(*package);
    if (most <= 0) {  // `buy` tells the player that he lacks gems; if he doesn't, the shop is out of date
        // With 100 gems and a price of 300, `buy` runs and reports the lack. With 300 gems the
        // price isn't the obstacle, so the shop is updated instead and nothing is bought.
        return PaymentManager::CurCoin() >= package->NecessaryCoin ? PaymentManager::BackgroundUpdateShop() : buy();
    }
    if (!IsAskedAbout(*package)) return buy();
    const std::string name = package->GetPackageName();
    // If more than one can be bought at once, a popup of its own replaces the plain question.
    if (ShowCheckBox && most > 1) {
        Open<GUI_ItemPurchasePopup>({package->PackageKind, details});
    } else if (ShowCheckBox) {
        // This is the only question about a package that the player can silence.
        AskToBuy(TextFormat(QuestionFor(package->GroupCode), name), true, buy);
    } else if (package->GroupCode == GroupCode::FUNCTION_PACKAGE_SHOP) {
        // This group gets a question even when the caller wants no checkbox, while other packages
        // show their contents.
        AskToBuy(TextFormat("SHOP_GEM_BILLING_CHECK_DESC03", name), false, buy);
    } else {
        ShowPackageDetail(package->PackageKind, std::move(action), {.PurchaseMailID = details.PurchaseMailID});
    }
}

// Opens the coupon popup if a coupon of the player fits the product, and returns true then, which
// tells the caller to stop. The product must also accept coupons and be sold for gems. The kind
// may belong to either list, so both are tried.
bool OfferCoupons(int ShopPackageID) {
    // A generic lambda, since the two lookups return pointers to different types; a null pointer
    // counts as no.
    const auto takesOne = [](const auto& product) { return product && product->UseCoupon && product->IsUseCoin; };
    const auto fits = [=](const CouponInfo& coupon) { return CheckProductKind(coupon, ShopPackageID); };
    if (std::ranges::none_of(PaymentManager::Instance().CouponInfos, fits) ||
        (!takesOne(PaymentManager::MonthlyShop().GetbyMonthlyKind(ShopPackageID)) &&
         !takesOne(PaymentManager::PackageShop().GetbyKind(ShopPackageID))))
        return false;
    Open<GUI_CouponConfirmPopup>({.productKind = ShopPackageID});
    return true;
}

// After a purchase

void ShowCheckError(PurchaseStatus status, ProductType productType, std::string_view ProductID,
                    const PurchaseDetails& details) {
    using enum PurchaseStatus;
    // Text keys for the known failures. An entry with an empty text keeps its failure silent,
    // which differs from a status missing here: that one is shown by its enum name.
    static const std::map<PurchaseStatus, std::string_view> kReasons = {
        {ShopPointReservedMoreThanTotalPoint, "COMMON_UI_NOT_ENOUGH_SHOP_POINT"},
        {CheckMonthlyAlreadyPurchased, "COMMON_UI_ALREADY_BOUGH_PERIOD_GOODS"},
        {UseRuckyBoxItemNotFound, ""},
        {PackageEndofsale, ""},
        {CheckPostAlreadyPurchased, "COMMON_UI_ALREADY_BOUGH_PACKAGE_GOODS"},
        {LimitPurchaseStoreTimeOver, "UI_SHOP_LIMIT_PRODUCT_COMPLETE_NOTICE_02"},
        {LimitPurchaseStoreSoldOut, "UI_SHOP_LIMIT_PRODUCT_COMPLETE_NOTICE_04"},
    };
    // A lack of gems leads to the way to get more instead of a toast, so it is handled before the
    // table is searched.
    if (status == UseCoinNotEnoughByCoin) {
        SoundManager::Play_SFX(Defines::SFX_UI_BUTTON_FAIL);
        return PaymentManager::OpenNeedGemGUI(productType, ProductID, details);
    }
    const auto reason = kReasons.find(status);
    if (reason == kReasons.end()) {
        ToastMessage::Show(EnumText(status));
    } else if (!reason->second.empty()) {
        ToastMessage::Show(Text(reason->second));
    }
}

// Tells how the entry of a coupon went. RewardCountZero stays silent, and a status without a text
// of its own is shown by its number.
void ShowPromotionMessage(CorvanePromotionSatus status) {
    switch (status) {
        using enum CorvanePromotionSatus;
        case RewardCountZero:
            return;
        case Ok:
            ToastMessage::Show(Text("E_OPTION_COUPON_REWARD"));
            return;
        case UNKNOWN_COUPON:
            ToastMessage::Show(Text("E_CORVANE_PROMOTION_COUPON_01"));
            return;
        case ALREADY_USED_COUPON:
            ToastMessage::Show(Text("E_CORVANE_PROMOTION_COUPON_02"));
            return;
        case OVER_TOTAL_LIMIT_COUPON:
            ToastMessage::Show(Text("E_CORVANE_PROMOTION_COUPON_03"));
            return;
        case DUPLICATE_PARTICIPATION_COUPON:
            ToastMessage::Show(Text("E_CORVANE_PROMOTION_COUPON_04"));
            return;
        default:
            ToastMessage::Show(TextFormat("E_CORVANE_PROMOTION_ERROR_01", static_cast<int>(status)));
    }
}

// Covers only forbidden text and excessive length; other reasons show nothing here. targetUser
// chooses between the wording for a mail and that for a guild message.
void ShowFailedMessage(EnumMessageFailedReason eReason, bool targetUser) {
    using enum EnumMessageFailedReason;
    if (eReason == SEND_MESSAGE_SPECIAL_CHAR || eReason == SEND_MESSAGE_BANNED_WORD)
        ToastMessage::Show(Text(targetUser ? "E_MAIL_ENTERED_BAND_WORD" : "E_GUILD_INVALID_MESSAGE"));
    if (eReason == SEND_MESSAGE_LENGTH)
        ToastMessage::Show(Text(targetUser ? "E_MAIL_OVER_MESSAGE_SIZE" : "E_GUILD_INVALID_MESSAGE_SIZE"));
}

// Gives the first reward in the item list of a step, and an empty ID if there is none. Callers
// have to test for that, as ReceivePurchaseReward does.
ObjID RewardOf(const ExPurchaseEvent& step) {
    std::vector<ObjID> items;
    // An empty list is valid and must not be logged as a parse error, so it is tested before
    // parsing.
    if (!step.Items.empty() && !Parser::GetColumn(step.Items, items, "EnumCategory"))
        QDebug::LogError("Package Item List Parser Fail: {0}", step.Items);
    return items.empty() ? ObjID() : items.front();
}
// Asks the server for a reward, or explains it with a tooltip if it can't be taken. Returns true
// only if a request went out. It reads the step anew from the package rather than trusting the
// row, which may have been filled before the last update.
bool ReceivePurchaseReward(const PurchaseReward& reward, const engine::SceneObject& slot,
                           const engine::SceneObject& sheet) {
    const auto package = PaymentManager::PackageShop().GetbyKind(reward.packageKind);
    if (!package || !package->EventPackageInfo) return false;
    const ExEventPackageInfo& event = *package->EventPackageInfo;
    // The list may have become shorter since the row was drawn, so the index is checked before it
    // is used.
    if (reward.index >= event.PurchaseEventInfo.size()) return false;
    const UserPurchaseEvent& step = event.PurchaseEventInfo[reward.index];
    const ExPurchaseEvent& facts = step.PurchaseEvent;
    if (step.CanReward) {
        // The sound must wait for the send to succeed, or the player would hear a reward that was
        // never requested.
        if (!SendHandle::SendGS_USER_PURCHASE_EVENT_REWARD_REQ(
                reward.packageKind, facts.RewardKind, facts.GoalValue, facts.FinalRewardFlag, event.EventType,
                static_cast<std::int32_t>(reward.index), reward.eventType))
            return false;
        SoundManager::Play_SFX(Defines::SFX_UI_GET_ITEM);
        return true;
    }
    // With a goal of 50 and 60 points the reward was reached, so the tooltip opens at its slot for
    // the ID from the caller. With 30 points it is still ahead, and the first reward of the step
    // is explained at the row instead.
    if (step.TotalUserPoint >= facts.GoalValue) {  // taken already
        OpenToolTip(reward.rewardID, slot, {.positionOffset = {0, 30}});
    } else if (const ObjID first = RewardOf(facts); !first.IsEmpty()) {
        OpenToolTip(first, sheet, {.positionOffset = {40, 40}});
    }
    return false;
}

}  // namespace game::Util
