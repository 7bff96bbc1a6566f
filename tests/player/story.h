// Sensible actions that follow the story, for the table in deeds.cpp.
#pragma once
#include "Player.h"

bool hasStory(Player& p);
void followStory(Player& p);

bool needsHealing(Player& p);
void heal(Player& p);  // at the nearest healer

bool canTrain(Player& p);  // somebody has enough experience for the next level
void train(Player& p);
