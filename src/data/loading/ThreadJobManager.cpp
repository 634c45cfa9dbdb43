#include "data/loading/ThreadJobManager.h"

#include <boost/asio/post.hpp>
#include <boost/asio/thread_pool.hpp>

namespace game {

struct ThreadJobManager::Pool {
    explicit Pool(int threads) : threads(threads) {}
    boost::asio::thread_pool threads;
};

ThreadJobManager::ThreadJobManager(int threads) : m_pool(threads > 0 ? std::make_unique<Pool>(threads) : nullptr) {}

ThreadJobManager::~ThreadJobManager() {
    Cancel();
}

void ThreadJobManager::Cancel() {
    if (!m_pool) return;
    m_pool->threads.stop();
    m_pool->threads.join();
}

void ThreadJobManager::Queueing(std::function<void()> action) {
    ++m_nRequest;
    auto job = [this, action = std::move(action)] {
        action();
        ++m_nResponse;
    };
    if (m_pool) {
        boost::asio::post(m_pool->threads, std::move(job));
    } else {
        job();
    }
}

}  // namespace game
