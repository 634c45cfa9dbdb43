/*
 * Draws a server on the globe in one of three panels and answers touches on them. ShowAll takes
 * the war panel by server type, and otherwise the normal or the empty one, depending on whether
 * Find knows the server. A touch on a normal server turns the globe, and AskForTransfer then
 * offers an invasion or asks for a verdict on the move, which GS_TRANS_SERVER_VERIFY_ACK shows in
 * a popup. A listed war server leads to Invade directly, and an empty panel only turns the globe.
 */
#include "ui/hud/GUI_HUDServerInfo_1.h"

#include "data/local/LocalData.h"
#include "data/shown/FontColor.h"
#include "data/shown/GuildMark.h"
#include "data/shown/LocalizedText.h"
#include "data/shown/NameTag.h"
#include "data/tables/COMMON_TRANS_INFO.h"
#include "engine/Named.h"
#include "model/Global.h"
#include "model/player/ServerListManager.h"
#include "net/RuntimeData.h"
#include "net/messages/Take.h"
#include "net/proto/GS_TRANS.h"
#include "requests/Battles.h"
#include "requests/Player.h"
#include "ui/field/GUI_ServerInfoPopup.h"
#include "ui/messages/MessageBox.h"
#include "ui/messages/ToastMessage.h"
#include "world/earth/EarthMap.h"

namespace game {

void GUI_HUDServerInfo_1::OnBuilt() {
    using Me = GUI_HUDServerInfo_1;
    TakeParam(m_param);
    Draws(&Me::ShowAll);
    BindControlEvent(m_EmptyServer->m_btnServer, &Me::LookAt);
    BindControlEvent(m_WarServer->m_btnServer, &Me::OnClickWar);
    BindControlEvent(m_NormalServer->m_btnServer, &Me::OnClickNormal);
    ReceivePacket(&Me::GS_TRANS_SERVER_VERIFY_ACK);
}
Ptr<const ServerListObj> GUI_HUDServerInfo_1::Find() const {
    return Global::ServerListManager().GetData(m_param.nServerID);
}

void GUI_HUDServerInfo_1::ShowAll() {
    const bool isWar = m_param.eServerType == EnumGameServerType::WorldWar;
    const auto server = Find();
    Show(&m_WarServer.object(), isWar);
    Show(&m_NormalServer.object(), !isWar && server);
    Show(&m_EmptyServer.object(), !isWar && !server);
    // While the empty panel is on show this is the hidden normal one, so the empty panel's own
    // texts stay untouched.
    const Server& shown = isWar ? *m_WarServer : *m_NormalServer;
    const bool isOwn = m_param.nServerID == static_cast<std::uint64_t>(LocalData::ServerID);
    shown.m_lblName->text =
        isWar && !server ? Util::Text("COMMON_BATTLE_SERVER_NAME")
                         : Util::TextFormat(isWar ? "#[임시]{0}전쟁서버" : "COMMON_SERVER_NAME", m_param.nServerID);
    Util::LabelColorTo(shown.m_lblName, isWar || isOwn ? FONT_COLOR::ORANGE_1 : FONT_COLOR::WHITE_1);
    // A server 12 days old reads "D+12".
    shown.m_lblDesc->text =
        server ? "D+" + std::to_string(server->AgeInDays()) : Util::Text("COMMON_BATTLE_SERVER_DATE");
    m_warEffect.Show(isWar ? COMMON_TRANS_INFO::WARSERVER_EFFECT_KIND : 0, object());
    // The guild lines below read from the server entry, so they need a listed server; war panels
    // go without them.
    if (isWar || !server) return;
    shown.m_lblTopGuildInfo->text = Util::MakeNameTagText("", server->TopGuildName, "");
    Util::SpriteTo(shown.m_sprSymbol, Util::GetGuildMarkSymbolSpriteKey(server->TopGuildMark, Util::SpriteSize::Big));
    Util::SpriteTo(shown.m_sprMarkBackGround,
                   Util::GetGuildMarkBackGroundSpriteKey(server->TopGuildMark, Util::SpriteSize::Big));
}

// Fades and shrinks towards the globe's edge.
void GUI_HUDServerInfo_1::OnLoop() {
    // The scale is 0 down to z = -499, 0.5 at -499.95 and 1 from -500.9 on. The alpha starts
    // later, at -499.7, and is full at the same -500.9, so towards the edge the background is
    // invisible before it has shrunk to nothing.
    const float z = object().position().z, scale = clamp01((-499 - z) / 1.9f);
    for (const auto* server : {&m_EmptyServer, &m_WarServer, &m_NormalServer}) {
        Sprite& background = *(*server)->m_sprBackground;
        background.alpha = clamp01((-499.7f - z) / 1.2f);
        background.object().localScale = {scale, scale, 1};
    }
    EffectEntity* const effect = m_warEffect.Entity();
    // The effect isn't faded but switched, once the scale passes the table's limit. There may be
    // no effect entity at all.
    if (effect) effect->object().setActive(scale > COMMON_TRANS_INFO::EFFECT_SHOW_VALUE);
}

void GUI_HUDServerInfo_1::LookAt() {
    const IWorldObjUI* const plate = WorldObject();
    // Without a world object or a current globe nothing turns.
    if (EarthObj* const globe = plate ? EarthMap::Current() : nullptr) globe->TurnTo(plate->object());
}
void GUI_HUDServerInfo_1::OnClickNormal() {
    // The server may have left the list since the panel was drawn.
    if (!Find()) return;
    LookAt();
    // Another touch during the wait starts it over, so that the earlier one asks nothing more.
    m_asking.stop();
    m_asking = run(AskForTransfer());
}
Routine GUI_HUDServerInfo_1::AskForTransfer() {
    const EarthObj* const globe = EarthMap::Current();
    // Without a globe there is no turn to wait for, so that case counts as in front.
    const bool isInFront = !globe || globe->GetLookTargetServer() == m_param.nServerID;
    co_await seconds(isInFront ? 0 : 0.8);  // while the globe turns
    // When the player is on a war server, a normal server is a target of the invasion move and no
    // verdict is asked for.
    if (RuntimeData::IsServerType(EnumGameServerType::WorldWar)) {
        Invade();
    } else {
        AskOnce<proto::GS_TRANS_SERVER_VERIFY_ACK>(SendHandle::SendGS_TRANS_SERVER_VERIFY_REQ,
                                                   static_cast<std::int32_t>(m_param.nServerID));
    }
}
void GUI_HUDServerInfo_1::GS_TRANS_SERVER_VERIFY_ACK(const proto::GS_TRANS_SERVER_VERIFY_ACK& answer) {
    // The answer may belong to another server's display.
    if (static_cast<std::uint64_t>(answer.TargerServID()) != m_param.nServerID) return;
    GUI_ServerInfoPopup::PARAM server{.serverID = m_param.nServerID,
                                      .verdict = static_cast<proto::Error>(answer.Error())};
    const auto cost = Taken<std::string>(answer.Desc());
    // An empty description leaves the popup's cost at its default.
    if (!cost.empty()) server.cost = Util::JsonToObject<TransServerProperty>(cost);
    Open<GUI_ServerInfoPopup>(std::move(server));
}

void GUI_HUDServerInfo_1::OnClickWar() {
    LookAt();
    // A war server that isn't listed yet gets only a toast with the same text that stands in its
    // panel.
    Find() ? Invade() : void(ToastMessage::Show(Util::Text("COMMON_BATTLE_SERVER_DATE")));
}
void GUI_HUDServerInfo_1::Invade() {
    // The server number is copied into the callback, so a later change of m_param doesn't alter
    // where the player goes.
    const auto answered = [server = static_cast<std::int32_t>(m_param.nServerID)](const MessageBox::Feedback& answer) {
        if (answer.Yes()) SendHandle::SendGS_SERVER_INVASION_MOVE_REQ(server);
    };
    // Only the question differs between going out and coming back; Yes sends the same request for
    // this server.
    MessageBox::Show(Util::Text("COMMON_UI_TITLE_NOTICE"),
                     Util::Text(RuntimeData::IsInAwayServer() ? "COMMON_SERVER_INVASION_POPUP_RETURN_DESC"
                                                              : "COMMON_SERVER_INVASION_POPUP_INVASION_DESC"),
                     MessageBox::YesNo, {*this, answered});
}

static const Named<GUI_HUDServerInfo_1> s_named;

}  // namespace game
