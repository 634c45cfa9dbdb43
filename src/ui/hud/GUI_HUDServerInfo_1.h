// A server on the globe, with its age and its top guild. A touch turns the globe to the server and asks whether the
// player may move there; between servers at war it offers an invasion.
#pragma once
#include "ui/hud/BillboardDisplay.h"
#include "world/Plates.h"
#include "world/effects/KeptEffect.h"

namespace game {

struct ServerListObj;
namespace proto {
struct GS_TRANS_SERVER_VERIFY_ACK;
}

class GUI_HUDServerInfo_1 final : public BillboardDisplay {
public:
    using PARAM = Plate::Server;
    struct Server {
        Bound<Button> m_btnServer{"m_btnServer"};
        Bound<Sprite> m_sprBackground{"m_sprBackground"};
        Bound<Label> m_lblName{"m_lblName"}, m_lblDesc{"m_lblDesc"}, m_lblTopGuildInfo{"m_lblTopGuildInfo"};
        Bound<Sprite> m_sprSymbol{"m_sprSymbol"}, m_sprMarkBackGround{"m_sprMarkBackGround"};
    };
    BoundGroup<Server> m_EmptyServer{"m_EmptyServer"}, m_WarServer{"m_WarServer"}, m_NormalServer{"m_NormalServer"};

    GUI_HUDServerInfo_1() : BillboardDisplay(eHUDMirroredTransform::NoneWorldObjectHUD) {}
    void LookAt();  // turns the globe to this server

protected:
    void OnBuilt() override;
    void OnLoop() override;
    void OnClosed(bool) override { m_warEffect.Hide(); }

private:
    void ShowAll();
    Ptr<const ServerListObj> Find() const;  // null: the server isn't listed
    void OnClickNormal();
    void OnClickWar();
    void Invade();
    Routine AskForTransfer();
    void GS_TRANS_SERVER_VERIFY_ACK(const proto::GS_TRANS_SERVER_VERIFY_ACK& answer);

    PARAM m_param;
    KeptEffect m_warEffect;
    RoutineHandle m_asking;
};

}  // namespace game
