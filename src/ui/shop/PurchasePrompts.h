// Questions and messages about purchases. A tap on a product, wherever it is, calls:
//     Util::ShowPackagePurchaseCheckBox(kind);
// Products for money are bought at once, since the store asks for confirmation. Gems are soon spent, so the player is
// asked about them here.
#pragma once
#include <functional>
#include <string>
#include <string_view>

#include "core/EnumsFwd.h"
#include "core/ObjID.h"
#include "platform/shop/PaymentManager.h"

namespace engine {
class SceneObject;
}
namespace game {
class GUIDisplayBase;
enum class CorvanePromotionSatus : int;
}  // namespace game

namespace game::Util {

// Shows what a product holds, with a button to buy it. `action` runs after a tap on that button.
void ShowPackageDetail(int ShopPackageID, std::function<void()> action = {}, PurchaseDetails details = {},
                       bool PurchaseAble = true);
// Buys a product. If it costs gems, the player is asked first. Without `ShowCheckBox`, he sees its contents instead of
// a question that he can silence.
void ShowPackagePurchaseCheckBox(int ShopPackageID, std::function<void()> action = {}, PurchaseDetails details = {},
                                 bool ShowCheckBox = true);
// Asks before gems are spent. If `canBeSilenced`, the player can turn the question off; `buy` then runs at once.
void AskToBuy(const std::string& question, bool canBeSilenced, std::function<void()> buy,
              const std::string& buttonTitle = {});
// Asks each time, for a window that sells something itself. `buy` runs only if the window is still open.
void AskToBuy(GUIDisplayBase& window, const std::string& question, std::function<void()> buy,
              const std::string& buttonTitle = {});

// If the player has coupons that the product takes, lets him choose one and buy there. False: nothing opened.
bool OfferCoupons(int ShopPackageID);

void ShowCheckError(PurchaseStatus status, ProductType productType, std::string_view ProductID,
                    const PurchaseDetails& details = {});                  // why the product can't be bought
void ShowPromotionMessage(CorvanePromotionSatus status);                   // the result of an entered promotion code
void ShowFailedMessage(EnumMessageFailedReason eReason, bool targetUser);  // targetUser: mail to a player, not a guild

// Takes one step of a package's rewards for purchases, or explains it. True: the server was asked for the reward.
struct PurchaseReward {
    int packageKind = 0;
    std::size_t index = 0;
    ObjID rewardID;
    PurchaseEventType eventType{};
};
bool ReceivePurchaseReward(const PurchaseReward& reward, const engine::SceneObject& slot,
                           const engine::SceneObject& sheet);
ObjID RewardOf(const ExPurchaseEvent& step);  // the first thing that the step gives; empty: none

}  // namespace game::Util
