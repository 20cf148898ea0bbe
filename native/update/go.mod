module kez/update

go 1.19
