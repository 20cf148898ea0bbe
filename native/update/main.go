// Kez's update tool on Windows. It unpacks a downloaded version beside the running one, and swaps
// the two while Kez is closed. The same program is also Kez.exe in the root folder, which starts
// Kez, and the setup program, which installs the package at its own end.
package main

import (
	"archive/zip"
	"flag"
	"fmt"
	"os"
	"path/filepath"
	"strings"
)

const program = "Kez.exe"

type options struct {
	// The package to stage or to apply.
	pack string
	// The folder with the pictures of the update screen, if it is shown.
	overlay string
	// The process that must end before files are moved.
	waitPid int
	silent  bool
	noStart bool
}

func main() {
	self, err := os.Executable()
	if err != nil {
		os.Exit(1)
	}
	if err := run(self, os.Args[1:]); err != nil {
		logf("%s failed: %v", strings.Join(os.Args[1:], " "), err)
		os.Exit(1)
	}
}

func run(self string, args []string) error {
	if pack, err := zip.OpenReader(self); err == nil {
		pack.Close()
		o, in, err := parse(installRoot(), args)
		if err != nil {
			return err
		}
		o.pack = self
		err = in.setup(o)
		if err != nil && !o.silent {
			tell("Kez could not be installed: " + err.Error())
		}
		return err
	}
	root := filepath.Dir(self)
	if strings.EqualFold(filepath.Base(self), program) {
		in := installAt(root, "")
		openLog(root)
		err := in.launch(args)
		if err != nil {
			tell("Kez could not be started: " + err.Error())
		}
		return err
	}
	if len(args) == 0 {
		return fmt.Errorf("no command")
	}
	o, in, err := parse(root, args[1:])
	if err != nil {
		return err
	}
	switch args[0] {
	case "stage":
		return in.stageAhead(o.pack)
	case "apply":
		return in.apply(o)
	case "uninstall":
		err := in.uninstall(self)
		if err != nil && !o.silent {
			tell("Kez could not be removed: " + err.Error())
		}
		return err
	}
	return fmt.Errorf("unknown command %q", args[0])
}

func parse(root string, args []string) (o options, in install, err error) {
	flags := flag.NewFlagSet("update", flag.ContinueOnError)
	flags.StringVar(&o.pack, "package", "", "")
	flags.StringVar(&root, "root", root, "")
	packages := flags.String("packageDir", "", "")
	flags.StringVar(&o.overlay, "kezOverlay", "", "")
	flags.IntVar(&o.waitPid, "waitPid", 0, "")
	flags.BoolVar(&o.noStart, "norestart", false, "")
	flags.BoolVar(&o.silent, "silent", false, "")
	flags.Bool("noHooks", false, "an update never runs any")
	err = flags.Parse(args)
	if err == nil {
		err = os.MkdirAll(root, 0o755)
	}
	openLog(root)
	return o, installAt(root, *packages), err
}
