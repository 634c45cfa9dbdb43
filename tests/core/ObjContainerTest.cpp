/*
 * Checks the container that turns records into long-lived objects, using pets as an example. Each
 * batch reads records, creates, changes or removes objects, reports every step to an optional
 * feedback function, then raises one event at once and an ID for the next update. The fixture
 * gathers both kinds of news in `told`, and Told returns and clears them. Other tests cover
 * failures, nested batches, locked events, stale objects and the indexes that follow the objects.
 */
#include <gtest/gtest.h>

#include <ranges>

#include "core/objects/TDefaultObjContainer.inl"
#include "engine/Log.h"

namespace game {
namespace {

// A record whose id is 0 counts as having none and is skipped.
struct Pet {
    std::uint64_t id = 0;
    int age = 0;
};
// A second kind of record for the same object: it sets the name and leaves the age alone.
struct PetName {
    std::uint64_t id = 0;
    std::string name;
};

struct PetObj {
    // Tests lower this limit to make objects expire without touching them. Being static, it keeps
    // its value between tests, so the fixture sets it back to 9.
    static inline int s_oldest = 9;

    explicit PetObj(std::uint64_t id) : MyObjID(id) {}
    void SetData(const Pet& record) {
        // Plays the part of an unreadable record. It throws before anything is written, so the
        // object keeps its old age.
        if (record.age < 0) throw std::runtime_error("not born yet");
        Age = record.age;
    }
    void SetData(const PetName& record) { Name = record.name; }
    bool Expired() const { return Age > s_oldest; }

    const std::uint64_t MyObjID;
    int Age = 0;
    std::string Name;
};

// Writes down what the container tells it while a batch runs. "5>1 ->3 " means that pet 1 was 5
// before its change and that pet 3 is new. A "-" or an age without ">" belongs to a record that
// failed.
struct PETS {
    static constexpr std::string_view ID = "BOTH.PETS";
    void SetPrev(const PetObj* pet) { told += pet ? std::to_string(pet->Age) : "-"; }
    void Add(std::uint64_t id, bool removed) { told += (removed ? ">out" : ">") + std::to_string(id) + " "; }
    std::string told;
};

class Pets final : public TContentContainer<Pets, PetObj, PETS> {
public:
    // One overload per kind of record tells the container which object the record belongs to.
    static std::uint64_t ExportObjID(const Pet& record) { return record.id; }
    static std::uint64_t ExportObjID(const PetName& record) { return record.id; }

    std::string Ages() const {
        std::string ages;
        for (const auto& [id, pet] : Repository()) ages += std::to_string(id) + ":" + std::to_string(pet->Age) + " ";
        return ages;
    }

    // An index keeps the ids of the objects under the key its function returns.
    Index<int> byAge{this, [](const PetObj& pet) { return pet.Age; }};
    // An empty optional keeps a pet without a name out of this index.
    Index<std::optional<char>> byInitial{
        this, [](const PetObj& pet) { return pet.Name.empty() ? std::nullopt : std::optional(pet.Name[0]); }};
    // A list of keys files a pet under each letter of its name.
    Index<std::vector<char>> byLetter{this,
                                      [](const PetObj& pet) { return std::vector(pet.Name.begin(), pet.Name.end()); }};
    std::function<void()> onPostWork = [] {};
    std::string methods;

private:
    void OnPostWork(eObjContainerMethod) override {
        methods += IsSameInputDataTypeOnMethod<Pet>() ? "pets " : "other ";
        onPostWork();
    }
};

struct ObjContainer : testing::Test {
    ObjContainer() {
        auto& hub = GameEventHandler::Instance();
        hub.Dispatcher().AttachListener({this, &ObjContainer::OnDispatched}, eEventPriority::Normal, {PETS::ID});
        hub.Updater().AttachListener({this, &ObjContainer::OnUpdated}, eEventPriority::Normal, {PETS::ID});
        PetObj::s_oldest = 9;
        pets.Upsert(std::vector<Pet>{{1, 5}, {2, 6}});
        // Drops the news of the two pets just added, so that a test sees only its own.
        Told();
        engine::takeLog();
    }

    void OnDispatched(std::string_view, const EventParam& param) {
        told += param.As<PETS>()->told + "now ";
        // Lets a test act while the event is still being dispatched.
        onTold();
    }
    void OnUpdated(const EventIDs&) { told += "later"; }
    std::string Told() {
        // Runs the update first, so that "later" is part of the text returned.
        GameEventHandler::Instance().Updater().InvokeEvents();
        return std::exchange(told, "");
    }

    Pets pets;
    std::string told;
    std::function<void()> onTold = [] {};
};

TEST_F(ObjContainer, TellsWhatABatchDidToEachObject) {
    using Feedback = Pets::Feedback;
    struct Case {
        const char* name;
        int (*batch)(Pets& pets, const Feedback& feedback);
        int changed;
        const char* feedback;  // ? before, + kept, - removed, ! failed
        const char* left;
        const char* told;
    };
    // Static, because the batches below are plain function pointers and their lambdas can't
    // capture anything.
    static const std::vector<Pet> some{{1, 7}, {3, 1}}, old{{1, 10}, {3, 10}}, twice{{3, 1}, {3, 2}}, one{{2, 7}}, none;
    // Each line starts from pets 1 and 2, aged 5 and 6. Upsert takes new and known ids, Insert
    // only new ones and Update only known ones. Refresh also removes what the records don't
    // mention, but without records it does nothing, whereas Set then leaves the container empty.
    // Set forgets the old objects first, hence "->2" and no news of pet 1. A new object that is
    // already too old counts as failed, a known one as removed. An id that comes twice is counted
    // once.
    const Case cases[] = {
        {"upsert", [](Pets& p, const Feedback& f) { return p.Upsert(some, f); }, 2, "?1+1?3+3", "1:7 2:6 3:1 ",
         "5>1 ->3 now later"},
        {"expired", [](Pets& p, const Feedback& f) { return p.Upsert(old, f); }, 1, "?1-1?3!3", "2:6 ",
         "5>out1 -now later"},
        {"twice", [](Pets& p, const Feedback& f) { return p.Upsert(twice, f); }, 1, "?3+3?3+3", "1:5 2:6 3:2 ",
         "->3 1>3 now later"},
        {"one record", [](Pets& p, const Feedback& f) { return p.Upsert(&one[0], f); }, 1, "?2+2", "1:5 2:7 ",
         "6>2 now later"},
        {"a record without an id", [](Pets& p, const Feedback& f) { return p.Upsert(Pet(), f); }, 0, "", "1:5 2:6 ",
         "later"},
        {"an absent record", [](Pets& p, const Feedback& f) { return p.Upsert(static_cast<const Pet*>(nullptr), f); },
         0, "", "1:5 2:6 ", ""},
        {"insert", [](Pets& p, const Feedback& f) { return p.Insert(some, f); }, 1, "?1!1?3+3", "1:5 2:6 3:1 ",
         "5->3 now later"},
        {"update", [](Pets& p, const Feedback& f) { return p.Update(some, f); }, 1, "?1+1?3!3", "1:7 2:6 ",
         "5>1 -now later"},
        {"refresh", [](Pets& p, const Feedback& f) { return p.Refresh(some, f); }, 3, "?1+1?3+3?2-2", "1:7 3:1 ",
         "5>1 ->3 6>out2 now later"},
        {"refresh without records", [](Pets& p, const Feedback& f) { return p.Refresh(none, f); }, 0, "", "1:5 2:6 ",
         ""},
        {"set", [](Pets& p, const Feedback& f) { return p.Set(one, f); }, 1, "?2+2", "2:7 ", "->2 now later"},
        {"set without records", [](Pets& p, const Feedback& f) { return p.Set(none, f); }, 0, "", "", "later"},
        {"modify",
         [](Pets& p, const Feedback& f) {
             // Pet 2 goes from 6 to 10, past the limit of 9, so it is removed and still counts as
             // changed. Pet 3 doesn't exist and fails.
             return p.Modify(
                 std::vector{1, 2, 3}, [](PetObj& pet) { pet.Age += 4; }, f);
         },
         2, "?1+1?2-2?3!3", "1:9 ", "5>1 6>out2 -now later"},
        {"remove",
         [](Pets& p, const Feedback& f) {
             // The second 1 finds nothing left to remove and fails like the unknown 3.
             return p.Remove(std::vector{1, 1, 3}, f);
         },
         1, "?1-1?1!1?3!3", "2:6 ", "5>out1 --now later"},
        {"remove what isn't there", [](Pets& p, const Feedback& f) { return p.Remove(3, f); }, 0, "?3!3", "1:5 2:6 ",
         "later"},
        {"verify",
         [](Pets& p, const Feedback& f) {
             // Pet 2, aged 6, is now over the limit, while pet 1 at exactly 5 stays. The loop
             // below sets the limit back.
             PetObj::s_oldest = 5;
             return p.Verify(f);
         },
         1, "?2-2", "1:5 ", "6>out2 now later"},
        {"verify when all are well", [](Pets& p, const Feedback& f) { return p.Verify(f); }, 0, "", "1:5 2:6 ", ""},
        {"clear", [](Pets& p, const Feedback& f) { return p.Clear(eFollowProcess::Yes, f); }, 2, "?1-1?2-2", "",
         "5>out1 6>out2 now later"},
        {"clear in silence", [](Pets& p, const Feedback& f) { return p.Clear(eFollowProcess::No, f); }, 2, "", "",
         "now later"},
    };
    for (const Case& c : cases) {
        SCOPED_TRACE(c.name);
        PetObj::s_oldest = 9;
        pets.Set(std::vector<Pet>{{1, 5}, {2, 6}});
        Told();
        std::string feedback;
        const int changed = c.batch(pets, [&](eObjContainerProcess process, std::uint64_t id, const Ptr<PetObj>& pet) {
            // The process values begin at -1 for a failure, so adding 1 picks the matching sign
            // from the text.
            feedback += "!?+-"[static_cast<int>(process) + 1] + std::to_string(id);
            // The feedback gets an object only once it has been kept or removed, not before the
            // work or after a failure.
            EXPECT_EQ(pet != nullptr, process > eObjContainerProcess::PreProcess);
        });
        EXPECT_EQ(changed, c.changed);
        EXPECT_EQ(feedback, c.feedback);
        EXPECT_EQ(pets.Ages(), c.left);
        EXPECT_EQ(Told(), c.told);
    }
}

TEST_F(ObjContainer, FindsObjects) {
    const auto old = [](const PetObj& pet) { return pet.Age > 5; };
    EXPECT_EQ(pets.Find(old), pets.GetData(2));
    EXPECT_EQ(pets.FindAll(old), std::vector{pets.GetData(2)});
    pets.Remove(2);
    EXPECT_FALSE(pets.Exists(old) || pets.Contains(2));
}

TEST_F(ObjContainer, RemembersWhatTheLastBatchDid) {
    // Pet 3 is added by its first record and updated by its second, so it appears in both lists.
    // Pet 2 isn't mentioned and is removed, yet it can still be read from the last list.
    pets.Refresh(std::vector<Pet>{{1, 7}, {3, 1}, {3, 2}});
    EXPECT_EQ(pets.LastHandledObjs(eObjState::Added), std::vector{pets.GetData(3)});
    EXPECT_EQ(pets.LastHandledObjs(eObjState::Updated), (std::vector{pets.GetData(1), pets.GetData(3)}));
    EXPECT_EQ(pets.LastHandledObjs(eObjState::Removed).at(0)->Age, 6);
    EXPECT_TRUE(pets.AfterRemovedSomething());
    // Each batch replaces what was remembered of the one before, even one without records, as
    // below.
    pets.Update(Pet{1, 8});
    EXPECT_FALSE(pets.AfterRemovedSomething() || pets.AfterInsertedSomething());
    EXPECT_TRUE(pets.AfterUpsertedSomething());
    pets.Upsert(std::vector<Pet>());
    EXPECT_FALSE(pets.AfterChangedSomething() || pets.AfterUpsertedSomething()) << "this one did nothing";
}

TEST_F(ObjContainer, GoesOnAfterAFailure) {
    // Both records with -1 fail, and the last still changes pet 1. The news "-55>1" holds the two
    // failed attempts, "-" for 3 and "5" for 1, before the change itself.
    const std::vector<Pet> records{{3, -1}, {1, -1}, {1, 7}};
    EXPECT_EQ(pets.Refresh(records), 1);
    EXPECT_EQ(pets.Ages(), "1:7 2:6 ");  // 2 stays, as the unreadable record may have been for it
    EXPECT_EQ(engine::takeLog(), (std::vector<std::string>{"Pets 3: not born yet", "Pets 1: not born yet"}));
    EXPECT_EQ(Told(), "-55>1 now later");

    const auto fail = [](auto&&...) { throw std::runtime_error("no"); };
    // The feedback throws before the record is handled, so nothing is added. When OnPostWork
    // throws, below, the change is already made, and it is counted and told as usual.
    EXPECT_EQ(pets.Upsert(Pet{3, 1}, fail), 0);
    pets.onPostWork = fail;
    EXPECT_EQ(pets.Upsert(Pet{3, 1}), 1);
    EXPECT_EQ(pets.Ages(), "1:7 2:6 3:1 ");
    EXPECT_EQ(Told(), "->3 now later");
    pets.onPostWork = [] {};

    const std::vector<int> ages{1, -1};
    // The list itself breaks off here after its first record.
    const auto halfRead = ages | std::views::transform([](int age) { return age > 0 ? Pet{4, age} : throw 0; });
    // This exception reaches the caller, unlike one thrown for a single record. Pet 4 stays,
    // nothing is removed on the strength of half a list, and the container is free for the next
    // batch.
    EXPECT_THROW(pets.Refresh(halfRead), int);
    EXPECT_EQ(pets.Ages(), "1:7 2:6 3:1 4:1 ");
    EXPECT_FALSE(pets.IsWorkingNow());

    // The lock must be released even if the function throws, or later events would be held back.
    EXPECT_THROW(pets.LockGameEvent(fail), std::runtime_error);
    EXPECT_FALSE(pets.LockedDispatchEvent());
}

TEST_F(ObjContainer, RefusesABatchWhileAnotherRuns) {
    int refused = 0;
    const auto change = [&](auto&&...) {
        EXPECT_TRUE(pets.IsWorkingNow());
        // Each call returns 0 without touching the pets.
        EXPECT_EQ(pets.Set(Pet{4, 1}) + pets.Upsert(Pet{4, 1}) + pets.Remove(1) + pets.Verify() + pets.Clear(), 0);
        ++refused;
    };
    onTold = change;
    pets.Upsert(Pet{3, 1}, change);
    // Twice from the feedback, before and after the upsert, and once from the event.
    EXPECT_EQ(refused, 3);
    EXPECT_EQ(pets.Ages(), "1:5 2:6 3:1 ");
    EXPECT_FALSE(pets.IsWorkingNow());
}

TEST_F(ObjContainer, TellsOnlyLaterOfALockedChange) {
    // Under the lock both batches skip the event that is raised at once; only the ID for the next
    // update remains.
    pets.LockGameEvent([&] {
        pets.Clear();
        pets.Upsert(Pet{3, 1});
    });
    EXPECT_EQ(Told(), "later");
    EXPECT_EQ(pets.Ages(), "3:1 ");
}

TEST_F(ObjContainer, KeepsStaleObjectsUntilAllRecordsHaveCome) {
    pets.Upsert(std::vector<Pet>{{3, 1}, {4, 1}});
    Told();
    // The four pets stay in place but are marked. A record that arrives for one of them clears its
    // mark, and the event then reports it as if it were new.
    pets.MarkStale();
    pets.Upsert(std::vector<Pet>{{1, 7}, {5, 2}});
    EXPECT_EQ(Told(), "->1 ->5 now later") << "how 1 was before is no news";
    pets.Upsert(Pet{4, 1});
    Told();
    // Pets 2 and 3 had no new record. The condition picks only 3, aged 1; pet 2 is 6 and stays.
    EXPECT_EQ(pets.RemoveStale([](const PetObj& pet) { return pet.Age < 5; }), 1);
    EXPECT_EQ(Told(), "later");
    EXPECT_EQ(pets.Ages(), "1:7 2:6 4:1 5:2 ");
    pets.MarkStale();  // as when the login has to begin anew
    pets.Upsert(std::vector<Pet>{{4, 1}, {5, 2}});
    // Marked again and without a record this time, pets 1 and 2 both go.
    EXPECT_EQ(pets.RemoveStale(), 2);
    EXPECT_EQ(pets.Ages(), "4:1 5:2 ");
    EXPECT_EQ(pets.RemoveStale(), 0);
}

TEST_F(ObjContainer, TellsItsHooksWhatABatchWasGiven) {
    pets.methods.clear();
    pets.Upsert(PetName{1, "Rex"});
    pets.Upsert(Pet{1, 7});
    // Remove is given an id and no Pet, so the hook writes "other" again.
    pets.Remove(1);
    EXPECT_EQ(pets.methods, "other pets other ");
}

TEST_F(ObjContainer, IndexesFollowEveryChange) {
    const auto In = [](const auto& ids) { return std::vector<std::uint64_t>(ids.begin(), ids.end()); };
    using IDs = std::vector<std::uint64_t>;
    pets.Upsert(std::vector<Pet>{{3, 5}, {1, 5}});
    // The ids come in ascending order, although 3 was given before 1.
    EXPECT_EQ(In(pets.byAge->GetValues(5)), (IDs{1, 3}));
    EXPECT_EQ(pets.byAge.First(5), 1u);
    // A key without objects gives 0, the id that no object has.
    EXPECT_EQ(pets.byAge.First(7), 0u);
    EXPECT_EQ(pets.byInitial->size(), 0u);
    pets.Upsert(std::vector<PetName>{{1, "Rex"}, {2, "Max"}, {3, "Rita"}});
    // The new name has to take pet 3 out from under R and the letters of Rita, as well as file it
    // under M.
    pets.Upsert(PetName{3, "Mia"});
    EXPECT_EQ(In(pets.byInitial->GetValues('R')), IDs{1});
    EXPECT_EQ(In(pets.byInitial->GetValues('M')), (IDs{2, 3}));
    EXPECT_EQ(In(pets.byLetter->GetValues('x')), (IDs{1, 2}));
    EXPECT_EQ(In(pets.byLetter->GetValues('t')), IDs());

    // The feedback changes the age after the record was read, and the index must hold this final
    // 8, not the 6 of the record.
    pets.Upsert(Pet{2, 6}, [](eObjContainerProcess process, std::uint64_t, const Ptr<PetObj>& pet) {
        if (process == eObjContainerProcess::PostUpserted) pet->Age = 8;
    });
    EXPECT_EQ(In(pets.byAge->GetValues(8)), IDs{2});

    pets.Remove(pets.byAge->GetValues(5));  // Remove changes this very list while it reads it
    EXPECT_EQ(pets.Ages(), "2:8 ");
    EXPECT_EQ(pets.byAge->size(), 1u);
    // Clearing in silence skips the feedback but must still empty the indexes.
    pets.Clear(eFollowProcess::No);
    EXPECT_EQ(pets.byAge->size() + pets.byInitial->size() + pets.byLetter->size(), 0u);
}

}  // namespace

// Makes the compiler build all ordinary members of the template for these types, including those
// no test calls.
template class TDefaultObjContainer<Pets, std::uint64_t, PetObj, PETS>;
}  // namespace game
