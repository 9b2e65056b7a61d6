#include "app/Game.h"

int main() {
    RegisterGame();
    OpenContent();
}
