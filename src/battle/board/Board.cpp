#include "battle/board/Board.h"

void RegisterBoard() {}
