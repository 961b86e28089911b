def draws(name): return False
