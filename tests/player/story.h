// The deeds of somebody who plays with sense, for the table in deeds.cpp.
#pragma once
#include "Player.h"

bool hasStory(Player& p);
void followStory(Player& p);

bool needsHealing(Player& p);
void heal(Player& p);  // by the nearest healer

bool canTrain(Player& p);  // somebody has learned enough for the next level
void train(Player& p);
