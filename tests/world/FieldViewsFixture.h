// The field map and its camera; FieldViews has them without a server. The player's base is kMine.
#pragma once
#include "core/Enums.h"
#include "data/local/LocalData.h"
#include "data/tables/CLIENT_FIELD_SETTING.h"
#include "data/tables/COMMON_CONST_INFO.h"
#include "model/User.h"
#include "model/field/Field.h"
#include "model/field/FieldObjectContainer.h"
#include "model/field/FieldTaskContainer.h"
#include "model/player/UserBaseData.h"
#include "net/answer/INFO_FIELD.h"
#include "net/answer/INFO_SIMPLE.h"
#include "net/messages/Nested.h"
#include "net/proto/INFO_FIELD.h"
#include "net/proto/INFO_SIMPLE.h"
#include "tools/TableWriter.h"
#include "ui/MessageFixture.h"
#include "ui/system/WorldGUIManager.h"
#include "world/WorldObjectManager.h"
#include "world/camera/CamComponent_Seamless.h"
#include "world/camera/GameCameraController.h"
#include "world/field/FieldRoot.h"
#include "world/field/SeamlessManager.h"
#include "world/field/WFieldObjContainer.h"
#include "world/field/WOFViewUser.h"

namespace game {

inline const ObjID kMine(EnumCategory::IsleUser, 0, 7), kTheirs(EnumCategory::IsleUser, 0, 9),
    kFar(EnumCategory::IsleUser, 0, 11);

struct FieldPlace {
    WorldGUIManager& plates = *GUIScene::WorldGUIManager();

    FieldPlace() {
        Field::DestroyInstance();
        User::DestroyInstance();
        User::UserBaseData().MyObjID = ObjID(EnumCategory::User, 0, 7);
        User::Instance().IsleObjID = kMine;
        WorldObjectManager::ViewServerID = LocalData::ServerID;
        LoadSample<CLIENT_FIELD_SETTING>("[CONST]\nSEAMLESS_CULLING_UI_OVERLAP  0.02");
        LoadSample<COMMON_CONST_INFO>(R"(
            [CONST]
            BASE_CAMP_SHIELD_EFFECT_KIND         1
            BASE_CAMP_GUILD_SHIELD_EFFECT_KIND   2
            BASE_CAMP_SYSTEM_SHIELD_EFFECT_KIND  3)");
        auto& view = GameCameraController::Find<CamComponent_Seamless>();
        view.Tuning.stageStartFromZoom = view.Tuning.stageStartToZoom = SeamlessManager::ZoomNear;
        view.Tuning.zoomMax = SeamlessManager::ZoomMax;
        GameCameraController::TurnOnCamera<CamComponent_Seamless>();
        GameCameraController::SetPosition({100, 0, 100});
        SeamlessManager::RefreshLOD(SeamlessManager::ZoomNear);
        GUIScene::Instance()->Workspace()->SetWorldUICamera(GameCameraController::GetCamera(CameraLayerType::C1));
        root = (new SceneObject("field"))->add<FieldRoot>();
        step(), step();
    }
    ~FieldPlace() {
        Field::DestroyInstance();
        User::DestroyInstance();
    }
    Ref<FieldRoot> root;

    struct Isle {
        int x = 100, y = 100, level = 3, state = 0;
        std::int64_t guild = 0;
    };
    void Show(const ObjID& id, Isle isle) {
        Show(id, isle.x, isle.y,
             answer::INFO_SIMPLE_DESC_ISLE_USER{
                 .Name = "Ann", .LV = isle.level, .State = isle.state, .GuildID = isle.guild});
    }
    template <class Description>
    void Show(const ObjID& id, int x, int y, const Description& description) {
        const auto bytes = ToBytes(answer::INFO_SIMPLE_GAMEOBJECTS{
            .SimpleGameObjects = {{.GameObjID = id, .PosX = x, .PosY = y, .Description = description}}});
        Field::FieldObjectContainer().UpsertBySector(
            EnumLODType::LOD_1, {}, Nested<proto::INFO_SIMPLE_GAMEOBJECTS>(bytes)->SimpleGameObjects());
        step(), step();
    }
    void March(const ObjID& target, std::uint64_t owner, EnumFieldTaskState state, EnumFieldTaskRally rally = {}) {
        const auto bytes =
            ToBytes(answer::INFO_FIELD_TASK{.GameObjID = ObjID(EnumCategory::FieldTask, EnumFieldTaskKind::Move, owner),
                                            .OwnerID = ObjID(EnumCategory::User, 0, owner),
                                            .RallyType = static_cast<int>(rally),
                                            .State = static_cast<int>(state),
                                            .AttackerID = ObjID(EnumCategory::IsleUser, 0, owner),
                                            .DefenderID = target,
                                            .Path = answer::INFO_PATH{}});
        Field::FieldTaskContainer().Upsert(*Nested<proto::INFO_FIELD_TASK>(bytes));
        step();
    }
    bool Offers(const ObjID& id, eWorldObjectOrder order) {
        WFieldObjContainer::FindFieldObject(id)->object().send("OnClick");
        step();
        const bool offers = plates.FindObjectMenuDisplay(order) != nullptr;
        plates.CloseFieldObjectMenu();
        pass(1);
        return offers;
    }
    static std::string Asset(const ObjID& id) {
        const WOViewField* const view = WFieldObjContainer::FindFieldObject(id);
        return view ? view->object().name : "";
    }
    static std::int64_t Shield() {
        return dynamic_cast<WOFViewUser&>(*WFieldObjContainer::FindFieldObject(kTheirs)).ShieldEffect();
    }
};
struct FieldViews : MessageFixture, FieldPlace {};

}  // namespace game
