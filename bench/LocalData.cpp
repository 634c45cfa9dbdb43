// Reading and writing a player's settings, against an SQLite table as another app would use it: not encrypted, but safe
// when the app is killed.
#include "data/local/LocalData.h"

#include <benchmark/benchmark.h>
#include <sqlite3.h>

#include "engine/Application.h"

namespace game {

// Sets the two ids that also stand in the key of the SQLite row below, so both sides store the
// setting of the same player.
static void LogIn() {
    LocalData::Initialize();
    LocalData::AccountID = "1234567890";
    LocalData::UserID = 1'234'567;
}

static void LocalDataWrite(benchmark::State& state) {
    LogIn();
    int value = 0;
    // Counts up, so that no write repeats the value that is already stored.
    for (auto _ : state) LocalData::ChatTabIdx = ++value;
}
BENCHMARK(LocalDataWrite);

static void LocalDataRead(benchmark::State& state) {
    LogIn();
    // The cast makes the setting hand out its value as a number; without it, the benchmark would
    // touch only the object that stands for the setting.
    for (auto _ : state) benchmark::DoNotOptimize(static_cast<int>(LocalData::ChatTabIdx));
}
BENCHMARK(LocalDataRead);

// Opens the database and prepares one statement, which the benchmarks then run again and again, so
// that parsing SQL isn't measured.
struct Database {
    sqlite3* file = nullptr;
    sqlite3_stmt* statement = nullptr;

    explicit Database(const char* command) {
        sqlite3_open((engine::dataFolder() + "/settings.db").c_str(), &file);
        // Makes sure that the row exists, so that the SELECT finds one even in the first run and
        // the upsert takes its update path. OR IGNORE keeps a row from an earlier run.
        sqlite3_exec(file,
                     "PRAGMA journal_mode=WAL; PRAGMA synchronous=NORMAL;"
                     "CREATE TABLE IF NOT EXISTS settings(key TEXT PRIMARY KEY, value TEXT) WITHOUT ROWID;"
                     "INSERT OR IGNORE INTO settings VALUES('Live_1234567890_1234567_ChatTabIdx', '1')",
                     nullptr, nullptr, nullptr);
        if (sqlite3_prepare_v2(file, command, -1, &statement, nullptr) != SQLITE_OK) std::abort();
        // Bound once for all runs, since sqlite3_reset keeps the bindings. SQLITE_STATIC says that
        // the text needs no copy, which is right for a literal.
        sqlite3_bind_text(statement, 1, "Live_1234567890_1234567_ChatTabIdx", -1, SQLITE_STATIC);
    }
    ~Database() {
        // The statement has to go first: sqlite3_close refuses to close a database that still has
        // one.
        sqlite3_finalize(statement);
        sqlite3_close(file);
    }
};

static void SqliteUpsert(benchmark::State& state) {
    const Database database("INSERT INTO settings VALUES(?, ?) ON CONFLICT DO UPDATE SET value = excluded.value");
    int value = 0;
    for (auto _ : state) {
        sqlite3_bind_int(database.statement, 2, ++value);
        if (sqlite3_step(database.statement) != SQLITE_DONE) std::abort();
        // Needed before the next round, as SQLite doesn't accept a new binding on a statement that
        // has been stepped and not reset.
        sqlite3_reset(database.statement);
    }
}
BENCHMARK(SqliteUpsert);

static void SqliteSelect(benchmark::State& state) {
    const Database database("SELECT value FROM settings WHERE key = ?");
    for (auto _ : state) {
        if (sqlite3_step(database.statement) != SQLITE_ROW) std::abort();
        // The column is TEXT, so SQLite converts the stored digits to a number here.
        benchmark::DoNotOptimize(sqlite3_column_int(database.statement, 0));
        sqlite3_reset(database.statement);
    }
}
BENCHMARK(SqliteSelect);

}  // namespace game
