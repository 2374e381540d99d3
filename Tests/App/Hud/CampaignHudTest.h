#pragma once
#include "App/CampaignTest.h"
#include "Hud/Elements/HUDMain.h"

struct CampaignHudTest : CampaignTest {};
