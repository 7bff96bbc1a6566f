// Callbacks for news from a server: they end with their owner, and the failure of one does not keep the news
// from the others.
#pragma once
#include <exception>
#include "core/console/Console.h"
#include "platform/text/markup.h"

namespace core {

template <class... A>
Fn<void(A...)> guarded(Object* owner, std::string news, Fn<void(A...)> callback) {
    if (!callback) return nullptr;
    return [owner = Weak<Object>(owner), news = std::move(news), callback = std::move(callback)](A... a) {
        const Ref<Object> keep = owner.lock();
        if (!keep) return;
        try {
            callback(a...);
        } catch (const std::exception& error) {
            Console::logErrorTrace("Failed to take in \"" + escapeHtml(news) +
                                   "\": " + escapeHtml(error.what()));
        }
    };
}

}  // namespace core
