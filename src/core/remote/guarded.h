// Wraps a callback for server messages: it is dropped with its owner, and an exception in it is logged and
// told to callbackFailed, so that the other listeners still get the message.
#pragma once
#include <exception>
#include "core/console/Console.h"
#include "platform/text/markup.h"

namespace core {

inline Signal<const std::string& /*news*/, const std::string& /*error*/> callbackFailed;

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
            callbackFailed.emit(news, error.what());
        }
    };
}

}  // namespace core
