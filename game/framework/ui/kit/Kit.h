// The whole kit at once, for the source file of a window. ../README.md shows its use.
#pragma once

#include "game/data/depot/Stock.h"
#include "game/framework/ui/kit/Aside.h"
#include "game/framework/ui/kit/Front.h"
#include "game/framework/ui/kit/HeroCard.h"
#include "game/framework/ui/kit/Ink.h"
#include "game/framework/ui/kit/Items.h"
#include "game/framework/ui/kit/Node.h"
#include "game/framework/ui/kit/Stepper.h"
#include "game/framework/ui/kit/TabPages.h"
#include "game/framework/ui/kit/Talk.h"
