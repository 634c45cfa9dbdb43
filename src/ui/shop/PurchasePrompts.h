// What the player is asked and told about purchases. Wherever he taps a product, this is called:
//     Util::ShowPackagePurchaseCheckBox(kind);
// It buys at once what costs money, since the store asks him; gems are soon spent, so he is asked about them here.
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

// What the product holds, with a button to buy it. `action` runs after that.
void ShowPackageDetail(int ShopPackageID, std::function<void()> action = {}, PurchaseDetails details = {},
                       bool PurchaseAble = true);
// Without the box he looks at the product first.
void ShowPackagePurchaseCheckBox(int ShopPackageID, std::function<void()> action = {}, PurchaseDetails details = {},
                                 bool ShowCheckBox = true);
// Before gems are spent. He may silence the question; then it buys at once.
void AskToBuy(const std::string& question, bool canBeSilenced, std::function<void()> buy,
              const std::string& buttonTitle = {});
// The same each time, in a window that sells something by itself: it buys only while that is open.
void AskToBuy(GUIDisplayBase& window, const std::string& question, std::function<void()> buy,
              const std::string& buttonTitle = {});

// For who has coupons that may lower its price: he chooses one, or none, and buys there. False: there is no such thing.
bool OfferCoupons(int ShopPackageID);

void ShowCheckError(PurchaseStatus status, ProductType productType, std::string_view ProductID,
                    const PurchaseDetails& details = {});                  // why he can't buy it
void ShowPromotionMessage(CorvanePromotionSatus status);                   // of the code that he entered
void ShowFailedMessage(EnumMessageFailedReason eReason, bool targetUser);  // of a mail to a player, else to the guild

// One step of a package's rewards for purchases: takes it, or tells what it is. True: it was asked for.
struct PurchaseReward {
    int packageKind = 0;
    std::size_t index = 0;
    ObjID rewardID;
    PurchaseEventType eventType{};
};
bool ReceivePurchaseReward(const PurchaseReward& reward, const engine::SceneObject& slot,
                           const engine::SceneObject& sheet);
ObjID RewardOf(const ExPurchaseEvent& step);  // the first thing that it brings; empty for none

}  // namespace game::Util
