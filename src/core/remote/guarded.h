// Callbacks for news from a server: they end with their owner, and the failure of one does not keep the news
// from the others.
#pragma once
#include <exception>
#include "core/console/Console.h"
#include "platform/text/markup.h"

namespace core {

template <class... A>
Fn<void(A...)> guarded(Object* owner, std::string news, Fn<void(A...)> f) {
    if (!f) return nullptr;
    return [owner = Weak<Object>(owner), news = std::move(news), f = std::move(f)](A... a) {
        const Ref<Object> keep = owner.lock();
        if (!keep) return;
        try {
            f(a...);
        } catch (const std::exception& e) {
            Console::logErrorTrace("Failed to take in \"" + escapeHtml(news) + "\": " + escapeHtml(e.what()));
        }
    };
}

}  // namespace core
