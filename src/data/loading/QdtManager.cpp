/*
 * Brings texts and tables into memory in coroutines that spread the work over frames, with worker
 * threads where ThreadCount allows them. LoadAllPatchedAsync reads the text list, then the texts,
 * then runs two passes of jobs over the registered tables: Load first, PostLoad second. m_load
 * marks the current load; the coroutine holds its own pointer to it and gives up once the two
 * differ. A job that throws sets `failed`, which ends the passes and leads to the restart notice.
 */
#include "data/loading/QdtManager.h"

#include <algorithm>
#include <atomic>
#include <thread>

#include "core/PlayerMessage.h"
#include "core/QDebug.h"
#include "core/system/ZQLogger.h"
#include "data/loading/TableLayout.h"
#include "data/loading/ThreadJobManager.h"
#include "data/settings/GamePath.h"
#include "data/shown/Language.h"
#include "data/shown/LocalizedText.h"
#include "data/shown/QdtText.h"
#include "data/tables/CLIENT_ERROR_CODE_INFO.h"
#include "data/tables/COMMON_LANGUAGE_INFO.h"
#include "data/tables/COMMON_TEXTLIST_INFO.h"
#include "engine/Application.h"
#include "engine/Clock.h"
#include "engine/Log.h"
#include "net/RuntimeData.h"

namespace game {

// The state of one load. Its end waits for the jobs that still run.
struct QdtManager::Load {
    // Text files must be registered before this runs, as their count is taken here. Starting
    // lastDone at that count keeps ReportJobs silent until a job completes.
    Load(int threads, Progress progress) : report(std::move(progress)), jobs(threads) {
        const std::span<const TableLayout* const> all = AllTables();
        for (std::size_t number = 0; number < all.size(); ++number) {
            if (all[number]->isRegistered) tables.push_back(&TblRepository::Instance(number));
        }
        textCount = QdtText::CountOfTextFile();
        lastDone = textCount;
    }

    int TableCount() const { return static_cast<int>(tables.size()); }
    void Report(int total, int done, std::string_view label) const {
        if (report) report(total, done, label);
    }
    // Tables count twice in the total, once for each pass: 10 texts and 40 tables give 90, and 50
    // completed jobs show as 60 done.
    void ReportJobs(std::string_view label, bool always = false) {
        const int done = textCount + jobs.CompletedCount();
        if (done == lastDone && !always) return;
        lastDone = done;
        Report(textCount + 2 * TableCount(), done, label);
    }

    const Progress report;
    std::vector<Table*> tables;
    int textCount = 0;
    int lastDone = 0;
    std::atomic<bool> failed = false;
    ThreadJobManager jobs;  // last, as its destructor waits for the jobs, which use the other members
};

// Leaves one hardware thread to the rest of the game, so 8 give 7 workers. hardware_concurrency
// may return 0; as the cast comes before the subtraction, that becomes -1 and then 1 instead of
// wrapping around.
static int ThreadCount() {
    const bool fromFiles = GamePath::ConvertLoadingType(GamePath::PathType::PATCHED) == GamePath::LoadingType::EXTERNAL;
    return fromFiles ? std::max(1, static_cast<int>(std::thread::hardware_concurrency()) - 1) : 0;
}

// Clearing m_load also tells the suspended coroutine to leave, as it compares its own pointer with
// it. When nothing runs, the status stays as it is, such as Done or Failed.
void QdtManager::StopLoading() {
    if (!m_load) return;
    m_load->jobs.Cancel();
    m_load.reset();
    m_status = LoadStatus::None;
}

void QdtManager::Reset() {
    // Jobs work on the tables, so they are stopped before the tables are destroyed.
    StopLoading();
    m_status = LoadStatus::None;
    TblRepository::DestroyAll();
    QdtText::Reset();
}

void QdtManager::LoadFixedFiles(bool reset) {
    if (reset) Reset();
    QdtText::RegistFixedTextFiles();
    QdtText::LoadAllRegisted();
    CLIENT_ERROR_CODE_INFO::Instance().LoadFixed();
}

engine::Routine QdtManager::LoadFixedFilesAsync(bool reset) {
    if (reset) Reset();
    QdtText::RegistFixedTextFiles();
    co_await QdtText::LoadAllRegistedAsync();
    CLIENT_ERROR_CODE_INFO::Instance().LoadFixed();
}

void QdtManager::Fail(std::string_view why) {
    m_status = LoadStatus::Failed;
    PlayerMessage::NoticeAndRestart(Util::TextFormat("COMMON_ERROR_CANNOT_QDT_LOADING", why));
    RuntimeData::ResetRefreshConfigServerInfo();
}

static bool LoadTextList() {
    COMMON_TEXTLIST_INFO::DestroyInstance();
    // A Load that throws never reaches the assignment, so it counts as not loaded.
    bool loaded = false;
    engine::guarded("COMMON_TEXTLIST_INFO", [&] { loaded = COMMON_TEXTLIST_INFO::Instance().Load(); });
    return loaded;
}

engine::Routine QdtManager::LoadAllPatchedAsync(Progress progress) {
    m_status = LoadStatus::Loading;
    CLIENT_ERROR_CODE_INFO::DestroyInstance();  // until now, both tables came from the built-in resources
    COMMON_LANGUAGE_INFO::DestroyInstance();
    if (!LoadTextList()) {
        QDebug::LogError("Can't load COMMON_TEXTLIST_INFO.");
        Fail("Can't load COMMON_TEXTLIST_INFO.");
        co_return;
    }
    // This must come after the text list, which names the files, and before Load, whose
    // constructor counts them.
    QdtText::RegistCommonTextFiles();
    QDebug::LogForce("Resigt ALL Qdt to load Q. fromRES: ");
    const auto load = std::make_shared<Load>(ThreadCount(), std::move(progress));
    m_load = load;
    // Being static, the callable is the same one at the next load, so `has` finds it and the
    // handler isn't added twice.
    static const engine::Callable<void()> onQuit(+[] { QdtManager::Instance().StopLoading(); });
    if (!engine::application().onQuit.has(onQuit)) engine::application().onQuit.add(onQuit);
    co_await engine::nextFrame();
    co_await QdtText::LoadAllRegistedAsync();
    // StopLoading or a newer load may have changed m_load during the waits. The status is theirs
    // then and must not be touched.
    if (m_load != load) co_return;
    load->Report(load->textCount + 2 * load->TableCount(), load->textCount, "TEXT LOADING");
    co_await engine::nextFrame();

    const auto log = [](const Table& table, std::string_view what, const std::exception& failure) {
        const auto line = Format("{0}EXCEPTION: {1}\n{2}", what, table.Layout().name, failure);
        QDebug::LogError(*line);
        return *line;
    };
    co_await RunJobs(load, "DATA LOADING", 0.025, [log](Table& table) {
        try {
            table.Load();  // what can't be read is left out, and the game goes on
        } catch (const std::exception& failure) {
            ZQLogger::Error(log(table, "Failed Load Qdt. ", failure));
            throw;
        }
    });
    // PostLoad may read the rows of other tables, so this pass can't overlap the first. If the
    // first one failed, RunJobs returns at once.
    co_await RunJobs(load, "DATA PROCESS", 1.0 / 43, [log](Table& table) {
        try {
            table.PostLoad();
        } catch (const std::exception& failure) {
            log(table, "", failure);
            throw;
        }
    });
    if (m_load != load) co_return;
    // The local pointer keeps the state alive, so `failed` can still be read below.
    m_load.reset();
    if (load->failed) {
        Fail("Can't load Data.");
        co_return;
    }
    const eLANGUAGE_CODE before = Language::Instance().GetLanguageCode();
    Language::Instance().LoadLanguage();
    const eLANGUAGE_CODE language = Language::Instance().GetLanguageCode();
    if (language != before) QdtText::LoadAllMixed(language);  // the patch no longer offers the player's own
    co_await engine::nextFrame();
    Language::Instance().LoadLanguageFont();
    Language::Instance().LoadLanguageCulture();
    m_status = LoadStatus::Done;
}

// Queues the work for all tables and waits for it. Without threads it runs here, for `slice` seconds of each frame.
engine::Routine QdtManager::RunJobs(std::shared_ptr<Load> load, std::string_view label, double slice,
                                    std::function<void(Table&)> work) {
    const auto isOver = [&] { return m_load != load || load->failed; };
    if (isOver()) co_return;
    load->Report(load->TableCount(), 0, label);
    co_await engine::nextFrame();
    engine::Stopwatch watch;
    for (std::size_t next = 0; next < load->tables.size() && !isOver();) {
        Table& table = *load->tables[next++];
        // The job gets a plain pointer, since a shared one would let the load own itself through
        // its queue. `work` is copied because a job may still run when this coroutine has returned
        // after a failure.
        load->jobs.Queueing([&table, work, load = load.get()] {
            if (load->failed) return;
            try {
                work(table);
            } catch (...) {
                load->failed = true;
            }
        });
        // The time is checked after queueing, so even a table slower than the slice moves the loop
        // forward by one.
        if (watch.seconds() <= slice) continue;
        watch.restart();
        load->ReportJobs(label);
        co_await engine::nextFrame();
    }
    do {
        load->ReportJobs(label);
        co_await engine::nextFrame();
    } while (!isOver() && !load->jobs.IsDone());
    if (!isOver()) load->ReportJobs(label);
}

}  // namespace game
