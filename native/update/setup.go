package main

import (
	"errors"
	"os"
	"os/exec"
	"path/filepath"
	"time"
)

const waitForHook = 30 * time.Second

// Installs the package that the tool carries.
func (in install) setup(o options) error {
	if err := os.MkdirAll(in.staged, 0o755); err != nil {
		return err
	}
	release := lock(in.lockFile())
	if release == nil {
		return errors.New("Kez is being updated right now")
	}
	defer release()
	if err := in.settle(); err != nil {
		return err
	}
	version, _, err := in.stage(o.pack, "", nil)
	if err == nil {
		err = in.swap(version)
	}
	if err != nil {
		return err
	}
	addShortcut(filepath.Join(in.root, program))
	if o.silent {
		return nil
	}
	_, err = in.start(nil, "VELOPACK_FIRSTRUN")
	return err
}

// Removes the program, and leaves what its users made with it.
func (in install) uninstall(self string) error {
	// Kez takes back what it has told the system itself.
	hook := exec.Command(filepath.Join(in.current(), program), "--veloapp-uninstall", in.installed())
	if err := hook.Start(); err != nil {
		logf("Kez could not clean up: %v", err)
	} else {
		timer := time.AfterFunc(waitForHook, func() { hook.Process.Kill() })
		hook.Wait()
		timer.Stop()
	}
	endProgramsIn(in.current())
	removeShortcut()
	unregister()
	closeLog()
	moved := moveAway(self)
	if err := os.RemoveAll(in.root); err != nil {
		return err
	}
	return moved
}
