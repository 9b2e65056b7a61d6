void NothingYet() {}
