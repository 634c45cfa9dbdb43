/*
 * Presses order buttons in the menu over another player's isle and checks what stands between the
 * click and the order. A shield on the target stops an attack or a scout with a message; a shield
 * of one's own leads to a question first, and the order goes out only after the answer. Both isles
 * reach the field as server data, which is how the menu learns about the shields.
 */
#include "PlateFixture.h"
#include "model/User.h"
#include "model/field/Field.h"
#include "model/field/FieldObjectContainer.h"
#include "model/player/UserBaseData.h"
#include "net/answer/INFO_GAMEOBJECT.h"
#include "net/answer/INFO_SIMPLE.h"
#include "net/messages/Nested.h"
#include "net/proto/INFO_SIMPLE.h"
#include "ui/hud/GUI_HUDFieldObjectMenu.h"

namespace game {
namespace {
using enum eWorldObjectOrder;

const ObjID kMine(EnumCategory::IsleUser, 0, 7), kTheirs(EnumCategory::IsleUser, 0, 9);

struct FieldObjectMenu : PlateFixture {
    WorldThing& theirs = Make(kTheirs);

    FieldObjectMenu() {
        // The field is a single shared instance. It is dropped before and after each test so that
        // no isle from elsewhere decides a case.
        Field::DestroyInstance();
        User::UserBaseData().MyObjID = ObjID(EnumCategory::User, 0, 7);
        User::Instance().IsleObjID = kMine;
    }
    ~FieldObjectMenu() override { Field::DestroyInstance(); }
    static void Show(const ObjID& isle, bool shield) {
        const auto bytes = ToBytes(answer::INFO_SIMPLE_GAMEOBJECTS{
            .SimpleGameObjects = {
                {.GameObjID = isle,
                 .Description = answer::INFO_SIMPLE_DESC_ISLE_USER{.Name = "Ann", .LV = 3, .State = shield ? 2 : 0}}}});
        // A State of 2 stands for the shield here. Nested reads from the bytes made above, so they
        // must live until the update is done.
        Field::FieldObjectContainer().UpsertBySector(
            EnumLODType::LOD_1, {}, Nested<proto::INFO_SIMPLE_GAMEOBJECTS>(bytes)->SimpleGameObjects());
    }
};

TEST_F(FieldObjectMenu, AsksBeforeAnOrderCostsTheShield) {
    struct Case {
        const char* name;
        eWorldObjectOrder order;
        bool theirShield, myShield;
        const char* toast;
        const char* question;
    };
    // When both sides are shielded, the target's shield counts first: there is a message and no
    // question. A mere look passes in spite of both shields.
    const Case cases[] = {
        {"nothing to lose", FieldAttack, false, false, "", ""},
        {"they are protected", FieldAttack, true, true, "COMMON_SYSTEM_MESSAGE_SHIELD_CONDITION", ""},
        {"from scouts, too", FieldGotoScout, true, false, "COMMON_SYSTEM_MESSAGE_SHIELD_CONDITION_SCOUT", ""},
        {"my shield", FieldAttack, false, true, "", "FIELD_SHIELD_FORCE_REMOVE_BODY"},
        {"in a rally", FieldJointAttack, false, true, "", "FIELD_SHIELD_FORCE_REMOVE_BODY_RALLY"},
        {"only a look", FieldInformatoin, true, true, "", ""},
    };
    for (const Case& c : cases) {
        SCOPED_TRACE(c.name);
        Show(kTheirs, c.theirShield);
        Show(kMine, c.myShield);
        // The same isle serves all cases, so the orders of the last one have to go or the count
        // below would be wrong.
        theirs.orders.clear();
        manager.OpenFieldObjectMenu(&theirs, {c.order});
        step();
        manager.FindObjectMenuDisplay(c.order)->GetOrderButton(c.order)->click();
        EXPECT_EQ(Toast(), c.toast);
        EXPECT_EQ(Box(), c.question);
        if (*c.question) {
            // While the question is open nothing may have been ordered yet; the first button is
            // the one that agrees.
            EXPECT_TRUE(theirs.orders.empty());
            Press(Buttons().front());
            step(), step();
        }
        // Only a message means a refusal. A case with a question ends with one order as well,
        // since it was answered above.
        EXPECT_EQ(theirs.orders.size(), *c.toast ? 0u : 1u);
        manager.CloseFieldObjectMenu();
        ToastMessage::RemoveAll();
        pass(3);
    }
}

}  // namespace
}  // namespace game
