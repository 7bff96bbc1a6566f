/*
 * Checks that a request raised deep in the display tree reaches a listener on the stage, and that
 * names used by maps lead to the same requests.
 */
#include "tamlings/events/AppEvents.h"
#include "test.h"

using namespace tamlings;

TEST_CASE("app events: one from deep inside a screen reaches the world once, on the stage") {
    const auto stage = make<Stage>(100, 100);
    const auto world = stage->add(make<Container>()), popup = stage->add(make<Container>());
    const auto button = popup->add(make<Container>())->add(make<Container>());
    std::string opened;
    stage->on(TamlingsUIEvent::LOAD_CURRENCY_SHOP_UI, world.get(), [&](auto& e) { opened += e.tab + "."; });
    stage->on(TamlingsUIEvent::LOAD_TRAINING_UI, world.get(), [&] { opened += "training."; });

    button->emit(TamlingsUIEvent::LOAD_CURRENCY_SHOP_UI, {.tab = "gold"});
    button->emit(TamlingsUIEvent::LOAD_TRAINING_UI, {});
    button->emit(TamlingsUIEvent::LOAD_HOUSE_UI, {});
    CHECK(opened == "gold.training.");

    // Triggers of maps use the same names.
    opened.clear();
    // A name without a request gives null and raises nothing. The shop request raised here has an
    // empty tab, so its listener adds just the ".".
    for (const char* name : {"loadCurrencyShopUI", "deleteAccount", "creditsPurchaseZone", ""})
        if (const Request* request = requestOfMap(name)) request->raise(*stage);
    CHECK(opened == ".");
}
