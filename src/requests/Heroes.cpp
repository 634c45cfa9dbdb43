/*
 * Turns calls about the commander and heroes into request objects and hands them to Send, whose
 * result goes back to the caller unchanged. The functions keep no state and don't depend on one
 * another, so any required order of calls is up to the caller. Values pass through unchecked,
 * except in SendGS_HERO_UPGRADE_REQ, which stops an empty hero id. Designated initializers must
 * follow the field order of the request type, so reordering its fields breaks the build here.
 */
#include "requests/Heroes.h"

#include "core/Enums.h"
#include "net/NetGame.h"
#include "net/request/GS_COMMANDER.h"
#include "net/request/GS_HERO.h"

namespace game {

bool SendHandle::SendGS_COMMANDER_CHARGE_POINT_REQ(std::int64_t kind, std::int32_t count) {
    return Send(request::GS_COMMANDER_CHARGE_POINT_REQ{.KIND = kind, .Count = count});
}
bool SendHandle::SendGS_COMMANDER_MODIFY_SHAPE_REQ(std::uint64_t imageID, std::int32_t currPreset,
                                                   std::int32_t slotNumb, std::string_view slotName) {
    return Send(request::GS_COMMANDER_MODIFY_SHAPE_REQ{
        .ImageID = imageID, .CurrPreset = currPreset, .SlotNumb = slotNumb, .SlotName = slotName});
}
bool SendHandle::SendGS_COMMANDER_PRESET_LEARN_REQ(std::int32_t slotNumb, std::int32_t learnKIND,
                                                   std::int32_t learnLV) {
    return Send(
        request::GS_COMMANDER_PRESET_LEARN_REQ{.SlotNumb = slotNumb, .LearnKIND = learnKIND, .LearnLV = learnLV});
}
bool SendHandle::SendGS_COMMANDER_PRESET_INITIALIZE_REQ(std::int32_t slotNumb) {
    return Send(request::GS_COMMANDER_PRESET_INITIALIZE_REQ{.SlotNumb = slotNumb});
}
bool SendHandle::SendGS_COMMANDER_INVEN_EQUIP_REQ(const ObjID& attachEquipID, const ObjID& detachEquipID) {
    // Neither id is checked, so an empty one is handed to Send like any other. The attached item
    // must stay first, as both have the same type.
    return Send(request::GS_COMMANDER_INVEN_EQUIP_REQ{.AttachEquip = attachEquipID, .DetachEquip = detachEquipID});
}
bool SendHandle::SendGS_COMMANDER_ATTENDANCE_REWARD_REQ(std::int32_t type, std::int32_t kind, std::int32_t curStep,
                                                        std::int32_t rewardIndex) {
    return Send(request::GS_COMMANDER_ATTENDANCE_REWARD_REQ{
        .TYPE = type, .KIND = kind, .CurStep = curStep, .RewardIndex = rewardIndex});
}
bool SendHandle::SendGS_COMMANDER_POINT_UNLOCK_REQ(std::int64_t kind) {
    return Send(request::GS_COMMANDER_POINT_UNLOCK_REQ{.KIND = kind});
}
bool SendHandle::SendGS_COMMANDER_RANK_REWARD_REQ() {
    // The request has no values to fill in; its type alone tells Send what is being asked.
    return Send(request::GS_COMMANDER_RANK_REWARD_REQ{});
}
bool SendHandle::SendGS_COMMANDER_RANK_GET_REQ() {
    return Send(request::GS_COMMANDER_RANK_GET_REQ{});
}
bool SendHandle::SendGS_COMMANDER_USE_CUSTOM_PORTRAIT_REQ(std::int32_t use) {
    return Send(request::GS_COMMANDER_USE_CUSTOM_PORTRAIT_REQ{.Use = use});
}
bool SendHandle::SendGS_COMMANDER_SKIN_SELECT_REQ(std::int32_t kind) {
    return Send(request::GS_COMMANDER_SKIN_SELECT_REQ{.KIND = kind});
}
bool SendHandle::SendGS_COMMANDER_EQUIP_UPGRADE_REQ(const ObjID& equipment, const std::vector<ObjID>& materials) {
    // The item being upgraded goes into ItemID and the materials into Equipments. An empty
    // material list is passed on as it is.
    return Send(request::GS_COMMANDER_EQUIP_UPGRADE_REQ{.ItemID = equipment, .Equipments = materials});
}
bool SendHandle::SendGS_COMMANDER_EQUIP_AWAKEN_REQ(const ObjID& equipment) {
    return Send(request::GS_COMMANDER_EQUIP_AWAKEN_REQ{.ItemID = equipment});
}
bool SendHandle::SendGS_COMMANDER_EQUIP_LOCK_REQ(const ObjID& equipment) {
    // Only the item is named, not the wanted state, so a caller can't choose here between locking
    // and unlocking.
    return Send(request::GS_COMMANDER_EQUIP_LOCK_REQ{.ItemID = equipment});
}
bool SendHandle::SendGS_HERO_UPGRADE_REQ(const ObjID& heroID, bool rightNow) {
    // The empty check comes first, so for an empty id && skips Send and the caller gets false, the
    // same result as for a failed send.
    return !heroID.IsEmpty() && Send(request::GS_HERO_UPGRADE_REQ{.HeroID = heroID, .RightNow = rightNow});
}
bool SendHandle::SendGS_HERO_GROWUP_REQ(const ObjID& heroID, bool useGem) {
    // Unlike the upgrade above, this has no check for an empty heroID; a caller that may hold one
    // has to test it first.
    return Send(request::GS_HERO_GROWUP_REQ{.HeroID = heroID, .UseGem = useGem});
}
bool SendHandle::SendGS_HERO_INFO_REQ(std::int64_t targetUserDBID, const ObjID& heroID) {
    return Send(request::GS_HERO_INFO_REQ{.UserDataBaseID = targetUserDBID, .HeroID = heroID});
}
bool SendHandle::SendGS_HERO_SKILL_ENHANCE_REQ(const ObjID& heroID, const ObjID& skillID) {
    return Send(request::GS_HERO_SKILL_ENHANCE_REQ{.HeroID = heroID, .SkillID = skillID});
}
bool SendHandle::SendGS_HERO_SKILL_RANDOM_REQ(const ObjID& heroID, EnumOpenCondition openCondition) {
    // The enum is converted to a 32-bit number for the request, so renumbering EnumOpenCondition
    // would change what is sent.
    return Send(
        request::GS_HERO_SKILL_RANDOM_REQ{.HeroID = heroID, .OpenCondition = static_cast<std::int32_t>(openCondition)});
}
bool SendHandle::SendGS_HERO_SKILL_CONFIRM_REQ(const ObjID& heroID) {
    return Send(request::GS_HERO_SKILL_CONFIRM_REQ{.HeroID = heroID});
}

}  // namespace game
