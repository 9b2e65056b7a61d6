#include "battle/Battle.h"
#include "battle/board/Board.h"

void RegisterBattle() {
    RegisterBoard();
}
